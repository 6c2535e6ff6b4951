return (use "Effect/kinds").level_up("fx_nm_shengji", 0.5)
