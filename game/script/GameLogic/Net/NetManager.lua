-- Takes every message that the host does not handle itself.
NetManager = NetManager or {handlers = {}}

-- handler(body): the body's address and length are valid during the call only.
function NetManager.Register(id, handler)
  NetManager.handlers[id] = handler
end

function NetManager.Handle(id, address, length)
  local handler = NetManager.handlers[id]
  if handler then handler(address, length) end
end
