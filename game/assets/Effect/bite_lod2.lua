return (use "Effect/skills").bite("bite", 0.5)
