/*
 * Keeps tween templates in three lists, one for each phase, and finds them by phase and name
 * through an index built from those lists. The lists hold the data, while RefreshListAndMap
 * rebuilds the index when the asset is created and after defaults are set or a template is saved
 * or deleted. Code that edits a list or renames a template directly has to call it too, or
 * look-ups go on answering from the old index.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using AnimationType = UITweenAnimation.AnimationType;

/// <summary>A library of named tween templates for tools that edit panels. The game itself doesn't use it.</summary>
public sealed class UITweenAnimationTemplateGroup : DataAsset
{
    static UITweenAnimationTemplateGroup? _instance;

    public List<UITweenAnimationTemplate> InAnims = [], OutAnims = [], LoopAnims = [];

    readonly Dictionary<AnimationType, Dictionary<string, UITweenAnimationTemplate>> _nameToAnimTemplates = [];
    readonly Dictionary<AnimationType, List<string>> _animNames = [];

    static UITweenAnimationTemplateGroup() => Game.Ended += DestroyInstance;

    public static UITweenAnimationTemplateGroup? Instance => _instance;

    public static void DestroyInstance() => _instance = null;

    /// <summary>Gives an asset a template "Default" for each phase: grow and fade in, move away, and nothing in between.</summary>
    public static void ParseDefaultData(UITweenAnimationTemplateGroup asset)
    {
        asset.InAnims = [new() { ScaleAnim = { Enabled = true, IsFrom = true }, FadeAnim = { Enabled = true, IsFrom = true } }];
        asset.OutAnims = [new() { MoveAnim = { Enabled = true, Position = new(1000, 0, 0) } }];
        asset.LoopAnims = [new()];
        asset.RefreshListAndMap();
    }

    /// <summary>
    /// Hands out the index's own list where there is one, so callers shouldn't change it. A refresh
    /// puts a new list in its place, and one held from before goes stale.
    /// </summary>
    public List<string> AnimNames(AnimationType type) => _animNames.GetValueOrDefault(type) ?? [];

    public UITweenAnimationTemplate? GetAnimationTeamplate(AnimationType type, string name) => GetTemplateByName(name, type);

    public UITweenAnimationTemplate? GetTemplateByName(string name, AnimationType type) =>
        _nameToAnimTemplates.GetValueOrDefault(type)?.GetValueOrDefault(name);

    public bool HasTemplateByName(string name, AnimationType type) => GetTemplateByName(name, type) is not null;

    public void SaveAnimTemplate(UITweenAnimationTemplate template, AnimationType type)
    {
        // The library stores an object of its own, so the caller's template doesn't become a
        // member of the list.
        var copy = new UITweenAnimationTemplate();
        copy.CopyFrom(template);
        ListOf(type).Add(copy);
        RefreshListAndMap();
    }

    /// <summary>
    /// Overwrites the stored object in place. It was found by the same name, so the index stays
    /// valid without a refresh; an unknown name changes nothing.
    /// </summary>
    public void ReplaceAnimTemplate(UITweenAnimationTemplate template, AnimationType type) =>
        GetTemplateByName(template.Name, type)?.CopyFrom(template);

    public void DeleteAnimTemplate(string name, AnimationType type)
    {
        ListOf(type).RemoveAll(template => template.Name == name);
        RefreshListAndMap();
    }

    /// <summary>Indexes the templates by their names. A phase in which a name occurs twice is indexed up to there.</summary>
    public void RefreshListAndMap()
    {
        foreach (var type in System.Enum.GetValues<AnimationType>())
        {
            var templates = _nameToAnimTemplates[type] = [];
            // All stops at the first name that TryAdd refuses: of A, B, A, C only A and B are
            // indexed.
            if (!ListOf(type).All(template => templates.TryAdd(template.Name, template))) Log.Error("duplicated template name");
            _animNames[type] = [.. templates.Keys];
        }
    }

    protected override void CreateStep() => RefreshListAndMap();

    /// <summary>
    /// Any type but In and Out gets the loop list.
    /// </summary>
    List<UITweenAnimationTemplate> ListOf(AnimationType type) =>
        type switch { AnimationType.In => InAnims, AnimationType.Out => OutAnims, _ => LoopAnims };
}
