return (use "Effect/skills").thorns("thorns", 1)
