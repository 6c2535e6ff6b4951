return (use "Effect/skills").bee("bee", 0.5)
