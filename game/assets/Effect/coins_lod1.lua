return (use "Effect/skills").coins("coins", 1)
