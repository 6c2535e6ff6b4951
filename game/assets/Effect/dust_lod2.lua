return (use "Effect/kinds").dust("dust", 0.5)
