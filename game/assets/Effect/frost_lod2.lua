return (use "Effect/buffs").frost("frost", 0.5)
