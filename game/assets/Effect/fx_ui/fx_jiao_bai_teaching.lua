return (use "Effect/board").Feet("fx_jiao_bai_teaching", "#FFF6E3", { shine = true })
