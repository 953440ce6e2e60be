namespace Scripting;

/// <summary>The registry references of the fields of the table that Border.lua returns.</summary>
sealed class Border
{
    public readonly int Failed, Explain, Wrap, Read, Write, Find, Probe, NewLong, Opener, WatchCompiler, Finish;

    /// <summary>Expects that table on top of the stack.</summary>
    public Border(LuaStack stack)
    {
        Failed = stack.KeepField("failed"u8);
        Explain = stack.KeepField("explain"u8);
        Wrap = stack.KeepField("wrap"u8);
        Read = stack.KeepField("read"u8);
        Write = stack.KeepField("write"u8);
        Find = stack.KeepField("find"u8);
        Probe = stack.KeepField("probe"u8);
        NewLong = stack.KeepField("newLong"u8);
        Opener = stack.KeepField("opener"u8);
        WatchCompiler = stack.KeepField("watchCompiler"u8);
        Finish = stack.KeepField("finish"u8);
    }
}
