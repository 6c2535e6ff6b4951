return (use "Effect/kinds").level_up("level_up", 0.5)
