using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;

namespace Tests;

/// <summary>The places of a battle, and the tips over its fighters.</summary>
public sealed class BattleSetupTests(SamplePackage sample) : ArenaGame(sample)
{
    [Fact]
    public void Places_come_from_the_template_and_the_camera()
    {
        Attach(Bram, 0);
        StartBattle();
        StepUntil(static () => Battle.ShowingPosMap.Count > 0, "The opening's end");
        Vector3 Slot(int slot) => Battle.GetBattleStandPosition(slot, isLeft: true);

        var centre = Battle.GetBattleStandPosAgent(KZGameBattleStandPos._E_POS_SECOND, isLeft: true, bulk: 2)!;
        Assert.Same(centre, Battle.GetBattleStandPosAgent(KZGameBattleStandPos._E_POS_SECOND, isLeft: true, bulk: 2));
        Assert.Equal(("_E_POS_SECOND2", (Slot(1).x + Slot(2).x) / 2), (centre.Name, centre.Transform.Position.x));
        Assert.Null(Battle.GetBattleStandPosAgent(-1, isLeft: false));

        var before = Slot(0);
        Battle.BattleArenaRoot!.SetAgentPos(new(5, 1, 0));
        Assert.Equal(before + new Vector3(5, 1, 0), Slot(0));

        Assert.Equal(Enumerable.Range(1, 24).Concat(Enumerable.Range(111, 14)), Battle.ShowingPosMap.Keys.Order());
        float camera = DirectorCamera.renderCamera!.Transform.Position.x;
        float Aside(int key) => Battle.ShowingPosMap[key].Transform.Position.x - camera;
        Assert.Equal(-Aside(11), Aside(111), 0.001f);
    }

    /// <param name="tips">Two digits for each tip, its priority and its type, in the order in which the tips are added.</param>
    [Theory]
    [InlineData("21 01 11", false, "01 11 21")]
    [InlineData("02 11 01 12", true, "01 11")]
    [InlineData("11 12 13", false, "11 12 13")]
    public void Tips_play_one_by_one_by_priority_and_some_wait_for_the_end_of_a_skill(string tips, bool isSkilling, string expected)
    {
        const float Protected = 0.2f;
        var source = Attach(Bram, 0).Get<KZCharacterHero>();
        var queue = new KZPlayerBattleTips();
        var row = SDTipEvent.GetElement("Miss")!;
        row.ProtectDuration = (int)(Protected * 1000);
        string[] all = tips.Split(' ');
        var nodes = all.Select(tip =>
        {
            row.Priority = tip[0] - '0';
            var node = new KZBattleTipNode
            {
                EventTipID = "Miss",
                TipType = tip[1] - '0',
                EffectPara = new(source, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, 1),
            };
            queue.AddNewNode(node);
            return node;
        }).ToArray();

        KZBattleStatus.isSkilling = isSkilling;
        for (int frame = 0; frame < 60; frame++)
        {
            queue.PlayNode();
            Game.Step();
        }
        var played = nodes.Where(static node => node.EffectPara is null).OrderBy(static node => node.EffectStart).ToArray();
        Assert.Equal(expected, string.Join(' ', played.Select(node => all[Array.IndexOf(nodes, node)])));
        for (int i = 1; i < played.Length; i++) Assert.True(played[i].EffectStart - played[i - 1].EffectStart >= Protected);
        Assert.Equal(nodes.Length - played.Length, queue.PendingCount);
    }
}
