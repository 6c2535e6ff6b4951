-- Takes every message that the host does not handle itself.
NetManager = NetManager or {handlers = {}}

-- handler(address, length): LuaNetwork.ReadNetMessage(address, length) gives the message's bytes, during the call only.
function NetManager.Register(id, handler)
  NetManager.handlers[id] = handler
end

function NetManager.Handle(id, address, length)
  local handler = NetManager.handlers[id]
  if handler then handler(address, length) end
end
