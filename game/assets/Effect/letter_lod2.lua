return (use "Effect/skills").letter("letter", 0.5)
