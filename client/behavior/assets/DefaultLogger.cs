/*
 * Wraps a text in one colour tag and picks the engine's log by level; a level outside 0 to 2
 * writes nothing.
 */
namespace GNBehaviorTree;

/// <summary>Writes to the engine's log.</summary>
public sealed class DefaultLogger : BTLoggerFacede
{
    public override void Log(int level, string text)
    {
        string coloured = $"<color=#ECBB4A>{text}</color>";
        switch (level)
        {
            case 0: Engine.Log.Error(coloured); break;
            case 1: Engine.Log.Warning(coloured); break;
            case 2: Engine.Log.Line(coloured); break;
        }
    }
}
