using System;

namespace Veltra;

public static class Serialize
{
    [Flags]
    public enum Option
    {
        Default = 0,
        WithEditor = 1,

        /// <summary>Stores the root itself like any other value, not just its members. Lists and maps need it.</summary>
        IncludeThis = 2,
    }

    public interface ISaver
    {
        void Clear();
    }

    public interface ILoader;
}
