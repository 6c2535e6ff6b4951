return (use "Effect/board").Feet("fx_jiao_hong_teaching", "#E8505C", { shine = true })
