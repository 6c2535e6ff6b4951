return (use "Effect/buffs").goslings("goslings", 1)
