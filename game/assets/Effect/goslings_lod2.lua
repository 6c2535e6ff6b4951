return (use "Effect/buffs").goslings("goslings", 0.5)
