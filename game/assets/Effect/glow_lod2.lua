return (use "Effect/skills").glow("glow", 0.5)
