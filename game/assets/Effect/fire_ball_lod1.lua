return (use "Effect/kinds").fire_ball("fire_ball", 1)
