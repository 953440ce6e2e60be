using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Runs the chains of events that the elements of a level set off. Each step is a component on its own screen. When it is done, its
/// next event becomes the next step. The steps stay, hidden, until their whole chain has ended, and the hero stands still until then.
/// </summary>
public sealed class KZLevelEventManager : SingletonPtr<KZLevelEventManager>
{
    /// <summary>Events that lead in a circle would otherwise hold the hero for good.</summary>
    const int MostStepsWithoutView = 1000;

    /// <summary>All but invisible, it catches what would otherwise reach the scene and the screens below.</summary>
    static readonly Color s_blockerColor = new(0, 0, 0, 0.005f);

    /// <summary>The running chains by the id of their element; 0 for those without one.</summary>
    readonly Dictionary<long, Chain> _levelEventDic = [];

    readonly HashSet<long> _waitToRemoveHs = [];

    /// <summary>Starts an event, after its pre-effect if it has one.</summary>
    public void CreateEvent(KZNextEvent record, KZElement? element)
    {
        var chain = ChainOf(element ? element.lInstanceID : 0);
        if (element)
        {
            chain.Elements.Add(element);
            chain.HoldsHero = true;
            element.LockHero(true);
        }
        Logger.LogLine("KZLevelEventManager CreateEvent {0}", record);
        if (!record.HasPreEffect)
        {
            CreateEvent(record.eNextType, record.sNextId, element);
            return;
        }
        chain.WaitingEffects++;
        KZInterEventMgr.getInstance.PlayEventEffect(record.sPreEffectId!, new(element, KZEntityMgr.getInstance.GetHero()), () =>
        {
            chain.WaitingEffects--;
            CreateEvent(record.eNextType, record.sNextId, element);
        });
    }

    /// <summary>Registers a step with the chain of its element.</summary>
    public void Add(KZLevelEventBase step) => ChainOf(step.lElementID).Steps.Add(step);

    public void Tick(float dt)
    {
        CheckDone();
        CheckRemove();
    }

    /// <summary>Lets the hero walk while the element's present step goes on. The next step holds her again.</summary>
    internal void ReleaseHero(long elementId)
    {
        ChainOf(elementId).HoldsHero = false;
        FreeHero();
    }

    void CreateEvent(KZNextEvent.Type type, string id, KZElement? element)
    {
        if (SDHelper.GetSDIsZeroString(id)) return;
        switch (type)
        {
            case KZNextEvent.Type.Trigger:
                foreach (string trigger in ConvertHelper.AToStrArray(id)) CreateEvent<KZLevelTrigger>(trigger, element);
                break;
            case KZNextEvent.Type.Battle: CreateEvent<KZLevelBattle>(id, element); break;
            case KZNextEvent.Type.DragButton: CreateEvent<KZLevelDragButton>(id, element); break;
            case KZNextEvent.Type.Trade: CreateEvent<KZLevelTrade>(id, element); break;
            case KZNextEvent.Type.Dialogue: CreateEvent<KZLevelDialogue>(id, element); break;
            case KZNextEvent.Type.Choice: CreateEvent<KZLevelChoice>(id, element); break;
            case KZNextEvent.Type.Altar: CreateEvent<KZLevelAltar>(id, element); break;
            case KZNextEvent.Type.Reel: CreateEvent<KZLevelReel>(id, element); break;
            case not KZNextEvent.Type.None: Logger.LogErr($"The level event {id} is of the unknown type {type}"); break;
        }
    }

    static void CreateEvent<T>(string id, KZElement? element) where T : KZLevelEventBase, new()
    {
        var step = CreateUIRoot<T>(id);
        if (!step) return;
        step.Set(id, element);
        // Activation registers the step, which needs the element's id for that.
        step.Object.SetActive(true);
    }

    /// <summary>An inactive screen over all others. Null when there is no canvas.</summary>
    static T? CreateUIRoot<T>(string name) where T : KZLevelEventBase, new()
    {
        var canvas = UIManager.getInstance.RootCanvas;
        if (!canvas)
        {
            Logger.LogErr($"The level event {name} has no canvas");
            return null;
        }
        var root = EngineUtils.AddChild(canvas.Object, null);
        root.SetActive(false);
        root.Name = name;
        var rect = root.Add<RectTransform>();
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        root.Add<Image>().Color = s_blockerColor;
        return root.Add<T>();
    }

    void CheckDone()
    {
        foreach (var (id, chain) in _levelEventDic)
            if (chain.WaitingEffects == 0 && !GoOn(chain)) _waitToRemoveHs.Add(id);
    }

    /// <summary>Hides the steps that are done, up to the first that has a next one, which begins. False at the end of the chain.</summary>
    bool GoOn(Chain chain)
    {
        foreach (var step in chain.Steps)
        {
            // It was destroyed with its scene, in a frame before the level ends.
            if (!step) return false;
            if (!step.isDone) return true;
            if (!step.Object.Active) continue;
            step.Object.SetActive(false);
            chain.StepsWithoutView = step.HasView ? 0 : chain.StepsWithoutView + 1;
            if (step.nextEvent is not { } next || !next.IsValidEvent) continue;
            if (chain.StepsWithoutView >= MostStepsWithoutView)
            {
                Logger.LogErr($"The level event {step.sNextID} is the {chain.StepsWithoutView}th without a view: its chain ends");
                return false;
            }
            CreateEvent(next, step.srcElement);
            return true;
        }
        return false;
    }

    void CheckRemove()
    {
        if (_waitToRemoveHs.Count == 0) return;
        foreach (long id in _waitToRemoveHs)
            if (_levelEventDic.Remove(id, out var chain)) DestroyLevelEvent(chain);
        _waitToRemoveHs.Clear();
        FreeHero();
    }

    static void DestroyLevelEvent(Chain chain)
    {
        foreach (var element in chain.Elements)
            if (element) element.SetFirable();
        foreach (var step in chain.Steps)
            if (step) SceneObject.Destroy(step.Object);
    }

    /// <summary>Does nothing while a chain still holds the hero.</summary>
    void FreeHero()
    {
        if (!_levelEventDic.Values.Any(static chain => chain.HoldsHero)) KZCtrlAdaptor.getInstance.bLevelEventPlaying = false;
    }

    Chain ChainOf(long elementId)
    {
        if (!_levelEventDic.TryGetValue(elementId, out var chain)) _levelEventDic[elementId] = chain = new();
        return chain;
    }

    sealed class Chain
    {
        /// <summary>In the order in which they were created.</summary>
        public readonly List<KZLevelEventBase> Steps = [];

        /// <summary>Usually one: two can share an id.</summary>
        public readonly HashSet<KZElement> Elements = [];

        /// <summary>How many steps are still to come, after their pre-effects.</summary>
        public int WaitingEffects;

        public int StepsWithoutView;
        public bool HoldsHero;
    }
}
