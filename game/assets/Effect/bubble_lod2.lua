return (use "Effect/buffs").bubble("bubble", 0.5)
