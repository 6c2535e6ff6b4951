return (use "Effect/skills").straw("straw", 0.5)
