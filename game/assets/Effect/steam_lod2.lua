return (use "Effect/buffs").steam("steam", 0.5)
