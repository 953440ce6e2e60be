namespace Scripting;

/// <summary>
/// A function that scripts call. It finds its arguments on the stack, pushes its results and returns their number.
/// What it throws becomes a Lua error in the script.
/// </summary>
delegate int HostFunction(LuaStack stack);
