using System.IO;

namespace KZ;

/// <summary>Holds the stage that is being played. It is dropped with the level.</summary>
public sealed class KZGameStageManager : SingletonPtr<KZGameStageManager>
{
    public KZGameStage? curStage { get; private set; }

    /// <summary>
    /// Generates the maps of all chapters and requests the stage's first scene. Returns the row of that scene, or null when a cell can't
    /// be used or the scene is missing; the log says which.
    /// </summary>
    public SDSceneLevel? LoadStage(SDStage row)
    {
        try { curStage = new(row); }
        catch (InvalidDataException e)
        {
            Logger.LogErr(e.Message);
            return null;
        }
        return curStage.LoadInitScene(isAsync: false);
    }
}
