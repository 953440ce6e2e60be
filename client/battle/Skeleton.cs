using System;

namespace KZ;

/// <summary>Marks what is declared, so that others can call it, and not written yet.</summary>
static class Skeleton
{
    public static Exception Todo => new NotImplementedException();
}
