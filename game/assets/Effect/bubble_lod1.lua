return (use "Effect/buffs").bubble("bubble", 1)
