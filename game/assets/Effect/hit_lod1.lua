return (use "Effect/kinds").hit("hit", 1)
