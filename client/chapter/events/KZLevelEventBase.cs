using System;
using System.IO;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// One step in a chain of level events. It usually opens a view, and is done when the player has decided. A step that can't begin is
/// logged, and its branch of the chain ends.
/// </summary>
public abstract class KZLevelEventBase : UIBaseView
{
    public bool isDone { get; set; }

    /// <summary>The key of the step's row or pack.</summary>
    public string sNextID { get; set; } = "";

    /// <summary>The element whose chain this is.</summary>
    public KZElement? srcElement { get; set; }

    /// <summary>What follows when the step is done. Null ends the branch.</summary>
    public KZNextEvent? nextEvent { get; set; }

    /// <summary>0 without an element.</summary>
    public long lElementID => srcElement ? srcElement.lInstanceID : 0;

    public KZElementPoint? elementPoint => srcElement ? srcElement.elementPoint : null;

    /// <summary>Whether the step has opened a view.</summary>
    internal bool HasView { get; private set; }

    public void Set(string id, KZElement? element)
    {
        sNextID = id;
        srcElement = element;
        isDone = false;
    }

    /// <summary>Completes the step. Only the first call has an effect.</summary>
    public void DoNext(KZNextEvent? next)
    {
        if (isDone) return;
        nextEvent = next;
        isDone = true;
    }

    /// <summary>Opens a view of the step. Null when there is none.</summary>
    public T? CreateUIScript<T>(UITypes type) where T : Component =>
        SDUIList.GetElement((int)type) is { } row ? CreateUIScript<T>(row.PrefabPath) : null;

    /// <inheritdoc cref="CreateUIScript{T}(UITypes)"/>
    public T? CreateUIScript<T>(string path) where T : Component
    {
        var template = ResourcesLoad.LoadObject(path, typeof(SceneObject)) as SceneObject;
        var view = EngineUtils.AddChild(Object, template).Get<T>();
        HasView |= view;
        return view;
    }

    protected override void OnPreInit()
    {
        base.OnPreInit();
        KZLevelEventManager.getInstance.Add(this);
    }

    protected sealed override void StartStep()
    {
        try
        {
            base.StartStep();
            return;
        }
        catch (InvalidDataException fault)
        {
            Logger.LogErr($"{GetType().Name} {sNextID}: {fault.Message}");
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"{GetType().Name} {sNextID}");
        }
        DoNext(null);
    }

    /// <exception cref="InvalidDataException">The step has no such row.</exception>
    protected static T Need<T>(T? row) where T : StaticDataBase =>
        row ?? throw new InvalidDataException($"{typeof(T).Name} has no such row");

    /// <exception cref="InvalidDataException">There is no such view.</exception>
    protected T OpenView<T>(UITypes type) where T : Component
    {
        var view = CreateUIScript<T>(type);
        return view ? view : throw new InvalidDataException($"{nameof(SDUIList)} {(int)type} gives no {typeof(T).Name}");
    }

    /// <summary>Completes the step with the three columns that every row ends with.</summary>
    protected void DoNext(int nextType, string nextId, string preEffect) => DoNext(new((KZNextEvent.Type)nextType, nextId, preEffect));

    /// <summary>Lets the hero walk while the step goes on, and the pointer through to the screens below.</summary>
    protected void ReleaseHero()
    {
        if (!srcElement) return;
        Get<Image>()!.CatchesPointer = false;
        KZLevelEventManager.getInstance.ReleaseHero(lElementID);
    }
}
