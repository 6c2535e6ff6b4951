return (use "Effect/skills").post("post", 1)
