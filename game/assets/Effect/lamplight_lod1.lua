return (use "Effect/skills").lamplight("lamplight", 1)
