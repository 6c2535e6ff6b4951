return (use "Effect/skills").straw("straw", 1)
