return (use "Effect/kinds").trail("trail", 0.5)
