namespace GNBehaviorTree;

public abstract class BTLoggerFacede
{
    /// <param name="level">0 is an error, 1 a warning, 2 an ordinary line.</param>
    public abstract void Log(int level, string text);
}
