using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using Reel.ActionClips;

namespace KZ;

/// <summary>The tab "Skills": a button for each row of SDBattleReel. Its id begins with the name of the hero who plays it.</summary>
public sealed class SkillsPage : StagePage
{
    /// <summary>The targets of a row of SDReelBuild. A row that isn't listed is played on the first foe.</summary>
    public sealed class Recipe
    {
        public string id = "";
        public int targets = 1;

        /// <summary>Whether they stand on the caster's side.</summary>
        public bool isForFriends;
    }

    const int ShownEvents = 6;

    public List<Recipe> recipes = [];
    public ButtonRows skillButtons = null!;
    public Label events = null!;

    readonly Queue<string> _heard = [];
    GalleryReels _reels = null!;
    GalleryReels.Outcome _outcome;
    bool _isFlipped, _isFreezing, _isFrozen;

    protected override void Fill()
    {
        base.Fill();
        UseDirector();
        _reels = new([.. Heroes, .. Foes]) { Heard = Hear };
        foreach (var button in skillButtons.Fill([.. SDBattleReel.GetStrEleMap()!.Keys]))
            button.Get<Button>()!.Clicked.Add(() => Play(button.Name));
    }

    protected override void DestroyStep()
    {
        Thaw();
        base.DestroyStep();
    }

    void Play(string skill)
    {
        Thaw();
        _heard.Clear();
        string? recipeId = SDSkillPerformance.GetElement(skill)?.ReelID;
        var recipe = recipes.Find(recipe => recipe.id == recipeId) ?? new();
        var (own, others) = _isFlipped ? (Foes, Heroes) : (Heroes, Foes);
        var caster = own.Find(figure => skill.StartsWith(figure.SDData.Name, StringComparison.Ordinal));
        if (!caster) caster = own[0];
        var targets = recipe.isForFriends ? own : others;
        _reels.PlaySkill(skill, caster, [.. targets.Take(recipe.targets)], _outcome);
    }

    [Message] void Choose(string outcome) => _outcome = Enum.Parse<GalleryReels.Outcome>(outcome);

    [Message] void Flip(bool isOn) => _isFlipped = isOn;

    [Message]
    void Freeze(bool isOn)
    {
        _isFreezing = isOn;
        Thaw();
    }

    void Hear(KZCharacterBase figure, ActorEventType type, string? param)
    {
        _heard.Enqueue($"{figure.SDData.Name}: {type} {param}");
        if (_heard.Count > ShownEvents) _heard.Dequeue();
        events.Text = string.Join("    ", _heard);
        if (type == ActorEventType.GetHitTips && _isFreezing) Run(FreezeSoon());
    }

    /// <summary>Two frames later, when the numbers are seen.</summary>
    IEnumerator FreezeSoon()
    {
        yield return null;
        yield return null;
        _isFrozen = true;
        Time.Scale = 0;
    }

    void Thaw()
    {
        if (_isFrozen) Time.Scale = 1;
        _isFrozen = false;
    }
}
