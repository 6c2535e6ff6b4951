return (use "Effect/skills").thorns("thorns", 0.5)
