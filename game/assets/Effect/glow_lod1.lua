return (use "Effect/skills").glow("glow", 1)
