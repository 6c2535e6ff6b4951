return (use "Effect/skills").letter("letter", 1)
