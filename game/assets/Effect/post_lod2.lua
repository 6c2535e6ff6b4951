return (use "Effect/skills").post("post", 0.5)
