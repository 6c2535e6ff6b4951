return (use "Effect/skills").bite("bite", 1)
