-- Writes messages for the host, which reads them by the numbers of their fields:
--
--   Game.Common.Net.NetManager.GetInstance():Send(2221, Message.Write {
--     { 1, "a text" }, { 4, 2 }, { 5, true }, { 2, { { 1, 7 }, { 1, 8 } } } })  -- the last is a message inside it
--
-- Fields may come several times. Numbers are whole, except for { 1, 2.5, "float" }.
Message = Message or {}

local function Number(value)
  local bytes = {}
  repeat
    local rest = value >> 7  -- fills up with zeros, so a negative one ends as well
    bytes[#bytes + 1] = string.char(value & 127 | (rest ~= 0 and 128 or 0))
    value = rest
  until value == 0
  return table.concat(bytes)
end

local function Field(tag, value, kind)
  if kind == "float" then return Number(tag << 3 | 5) .. string.pack("<f", value) end
  if type(value) == "table" then value = Message.Write(value) end
  if type(value) == "string" then return Number(tag << 3 | 2) .. Number(#value) .. value end
  if type(value) == "boolean" then value = value and 1 or 0 end
  return Number(tag << 3) .. Number(math.tointeger(value) or math.floor(value))
end

function Message.Write(fields)
  local parts = {}
  for i, field in ipairs(fields) do parts[i] = Field(table.unpack(field)) end
  return table.concat(parts)
end

return Message
