return (use "Effect/skills").coins("coins", 0.5)
