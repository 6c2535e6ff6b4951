return (use "Effect/kinds").trail("trail", 1)
