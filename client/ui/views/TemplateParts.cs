using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine;
using Veltra.Framework;

namespace KZ;

static class TemplateParts
{
    /// <summary>
    /// Whether the template has set a part that the component can't do without. A missing one is logged with the object's path.
    /// </summary>
    public static bool HasPart(
        this Component owner, [NotNullWhen(true)] EngineObject? part, [CallerArgumentExpression(nameof(part))] string member = "")
    {
        if (part) return true;
        Logger.LogErr($"{GOUtil.GetAllPath(owner.Object)}: {owner.GetType().Name} needs its {member}");
        return false;
    }
}
