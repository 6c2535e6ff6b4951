return (use "Effect/buffs").steam("steam", 1)
