using System;

namespace Services;

/// <summary>The Java side's class for processes.</summary>
static class AndroidProcess
{
    public static int myPid() => Environment.ProcessId;
}
