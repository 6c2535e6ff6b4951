return (use "Effect/skills").lamplight("lamplight", 0.5)
