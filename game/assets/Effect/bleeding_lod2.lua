return (use "Effect/buffs").bleeding("bleeding", 0.5)
