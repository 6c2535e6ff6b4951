return (use "Effect/skills").bee("bee", 1)
