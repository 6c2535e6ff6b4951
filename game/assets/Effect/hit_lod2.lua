return (use "Effect/kinds").hit("hit", 0.5)
