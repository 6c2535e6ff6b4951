return (use "Effect/skills").stones("stones", 1)
