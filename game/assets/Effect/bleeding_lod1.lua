return (use "Effect/buffs").bleeding("bleeding", 1)
