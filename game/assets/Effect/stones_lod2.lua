return (use "Effect/skills").stones("stones", 0.5)
