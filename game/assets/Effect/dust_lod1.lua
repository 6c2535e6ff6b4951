return (use "Effect/kinds").dust("dust", 1)
