return (use "Effect/kinds").level_up("fx_nm_chuxianjuese1", 0.6, true)  -- whoever plays it has a sound for it
