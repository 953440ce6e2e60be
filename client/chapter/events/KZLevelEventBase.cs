using Engine;

namespace KZ;

/// <summary>
/// A step of a level's event. It fills the screen, so that nothing below it is touched, and lives until the whole event is over.
/// </summary>
public abstract class KZLevelEventBase : UIBaseView
{
    /// <summary>The step has finished.</summary>
    public bool isDone { get; set; }

    /// <summary>The key of the row that the step shows.</summary>
    public string sNextID { get; set; } = "";

    /// <summary>Null for an event that no element has begun.</summary>
    public KZElement? srcElement { get; set; }

    /// <summary>What follows the finished step; null ends the event, or this branch of it.</summary>
    public KZNextEvent? nextEvent { get; set; }

    public long lElementID => srcElement ? srcElement.lInstanceID : 0;
    public KZElementPoint? elementPoint => srcElement ? srcElement.elementPoint : null;

    public void Set(string id, KZElement? element)
    {
        sNextID = id;
        srcElement = element;
        isDone = false;
    }

    /// <summary>Finishes the step.</summary>
    public void DoNext(KZNextEvent? next)
    {
        nextEvent = next;
        isDone = true;
    }

    /// <summary>Opens the view that <see cref="SDUIList"/> names under the id. Null when it has none.</summary>
    public T? CreateUIScript<T>(UITypes id) where T : Component =>
        SDUIList.GetElement((int)id).OrLog(id) is { } row ? CreateUIScript<T>(row.PrefabPath) : null;

    public T? CreateUIScript<T>(string path) where T : Component =>
        EngineUtils.AddChild(Object, ResourcesLoad.LoadObject(path) as SceneObject).Get<T>();

    protected override void OnPreInit()
    {
        base.OnPreInit();
        KZLevelEventManager.getInstance.Add(this);
    }
}
