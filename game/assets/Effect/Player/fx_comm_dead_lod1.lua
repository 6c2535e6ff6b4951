return (use "Effect/kinds").dust("fx_comm_dead", 1)
