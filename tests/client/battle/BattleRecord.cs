using System.Collections.Generic;
using System.Linq;
using KZ;

namespace Tests.client.battle;

/// <summary>Watches a battle frame by frame and writes a line for each turn. docs/battle.md describes the form.</summary>
sealed class BattleRecord
{
    /// <summary>The names of the fighters, by their instance ids: the side and the order of joining, like L1, R1, R2.</summary>
    readonly Dictionary<int, string> _names = [];

    readonly List<string> _lines = [];
    int _left, _right;

    KZGameBattleRound? _round;
    RoundState _state;
    KZCharacterBase? _actor;
    KZGameBattleSkill? _skill;
    string _skillId = "", _action = "";

    public IReadOnlyList<string> Lines => _lines;

    /// <summary>Whether a turn has begun that isn't written yet.</summary>
    public bool IsInTurn => _actor;

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    static IEnumerable<KZCharacterBase> Everybody => Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values);

    public KZCharacterBase? Find(string name) => Everybody.FirstOrDefault(one => _names.GetValueOrDefault(one.instanceId) == name);

    public string NameOf(KZCharacterBase character) => _names[character.instanceId];

    /// <summary>Tells what a hero does in this turn instead of a skill.</summary>
    public void Note(string action) => _action = action;

    /// <summary>To be called after each frame.</summary>
    public void Look()
    {
        foreach (var one in Everybody)
            if (!_names.ContainsKey(one.instanceId)) _names[one.instanceId] = one.isLeftSide ? $"L{++_left}" : $"R{++_right}";

        if (Battle.curRound is not { } round) return;
        if (round.ReleasedSkill is { } skill && skill != _skill)
        {
            _skill = skill;
            _skillId = skill.skillContex.sSkillId!;
        }
        if (round == _round && round.curRoundState == _state) return;
        _round = round;
        _state = round.curRoundState;
        if (_state == RoundState.NewTurn) BeginTurn(round.curPlayer);
        else if (_state == RoundState.Action && _action == "none") _action = "pass";
        else if (_state == RoundState.OmitShow) _action = "omit";
        else if (_state == RoundState.NextRoundTurn && _actor) EndTurn();
    }

    void BeginTurn(KZCharacterBase? actor)
    {
        _actor = actor;
        _skill = null;
        _skillId = "";
        _action = "none";
    }

    void EndTurn()
    {
        string action = _skill is null ? _action : _skillId + Strokes(_skill);
        var state = Everybody.Select(one =>
        {
            string shield = one.runData.hasBlock ? $"+{one.runData.blockHp}" : "";
            return $"{NameOf(one)}@{(int)one.runData.battleStandPos}={one.runData.iCurHp}{shield}";
        });
        _lines.Add($"{KZBattleStatus.curRound} {NameOf(_actor!)} {action} | {string.Join(' ', state)} | {Battle.sharedRandom.Draws}");
        _actor = null;
    }

    string Strokes(KZGameBattleSkill skill) => string.Concat(skill.Hits.GroupBy(stroke => stroke.Target).Select(strokes =>
        $" {NameOf(strokes.Key)}:{string.Join(',', strokes.Select(Text))}"));

    static string Text(KZGameBattleSkill.Stroke stroke) => stroke.Type switch
    {
        KZSkillHitType.Miss => "miss",
        KZSkillHitType.Crit => $"crit={stroke.Damage}",
        _ => $"hit={stroke.Damage}",
    };
}
