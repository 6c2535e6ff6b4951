return (use "Effect/skills").wing_dust("wing_dust", 0.5)
