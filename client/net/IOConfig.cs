/*
 * A compile-time constant, so code that uses it needs recompiling after a change.
 */
namespace Veltra.Framework.Network;

public static class IOConfig
{
    public const bool CONST_USING_ZIP = true;
}
