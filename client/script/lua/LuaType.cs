namespace Scripting;

/// <summary>The type of a value on the stack. <see cref="Long"/> is LuaJIT's boxed 64-bit integer, the scripts' longnumber.</summary>
enum LuaType { None = -1, Nil, Boolean, LightUserdata, Number, String, Table, Function, Userdata, Thread, Long = 10 }
