/*
 * Requests interaction events from KZInterEventMgr and checks in which frame they finish, in which
 * order callbacks run and what is complained about. Tests first write a part and a link into the
 * table row of the first frame, then call Request and step the game. The manager works off its
 * requests one after another during steps. Each callback adds a name to a shared list, so the list
 * shows both how often and in what order callbacks ran.
 */
using System;
using System.Collections.Generic;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>All tests play "Event", whose first frame they fill as they need it.</summary>
public sealed class InteractionTests : EffectGame, IClassFixture<EffectPackage>
{
    readonly KZInterEventContext _context;
    readonly List<string> _calledBack = [];

    public InteractionTests(EffectPackage package) : base(package.File) => _context = new(CreateHolder(2), null);

    static KZInterEventMgr Events => KZInterEventMgr.getInstance;
    /// <summary>
    /// This is the loaded row itself, so a change counts for events requested after it.
    /// </summary>
    static SDInterEventFrame FirstFrame => SDInterEventFrame.GetElement("First")!;

    void Request(string id, string name) => Events.PlayEventEffect(id, _context, () => _calledBack.Add(name));

    /// <summary>
    /// The number is the frame in which the event is finished. Parts that could never end by
    /// themselves are ended with a complaint after 3 frames. A link to Second adds six frames, 8
    /// instead of 2, and a link back to First is refused, since it would go round forever.
    /// </summary>
    [Theory]
    [InlineData("AtOnce", "", 2, null)]
    [InlineData("ByEffect", "", 12, null)]
    [InlineData("ByLateEffect", "", 3, null)]
    [InlineData("ByHalf", "", 7, null)]
    [InlineData("ByLateHalf", "", 11, null)]
    [InlineData("EndsEarly", "", 4, null)]
    [InlineData("NoTime", "", 3, "NoTime is ended")]
    [InlineData("NoEffect", "", 3, "NoEffect is ended")]
    [InlineData("NoProgress", "", 3, "NoProgress is ended")]
    [InlineData("WithoutMove", "", 3, "WithoutMove is ended")]
    [InlineData("Self", "", 3, "Self is ended")]
    [InlineData("0", "", 2, "First has no parts")]
    [InlineData("Unknown", "", 2, "SDInterEventPart has no row Unknown")]
    [InlineData("AtOnce", "Second", 8, null)]
    [InlineData("AtOnce", "First", 2, "leads back to First")]
    [InlineData("AtOnce", "Unknown", 2, "SDInterEventFrame has no row Unknown")]
    public void An_event_is_called_back_once_in_its_frame(string part, string nextFrame, int frames, string? complaint)
    {
        // The element is source and holder of all effects, since there is no hero.
        foreach (SDInterEventPart row in SDInterEventPart.GetStrEleMap()!.Values) row.HolderType = 1;
        FirstFrame.Part1ID = part;
        FirstFrame.LinkId = nextFrame;
        var objects = ObjectCount;

        Request("Event", "done");
        Assert.Equal(frames, StepUntil(() => Events.IsFinishEvent));
        // Gives a second callback time to show up, and effects that outlast the event time to end
        // before objects are counted.
        Step(20);
        Assert.Equal(["done"], _calledBack);
        Assert.Equal(objects, ObjectCount);
        if (complaint is null) Assert.Empty(Complaints);
        else Assert.Contains(complaint, Assert.Single(Complaints));
    }

    [Fact]
    public void The_element_is_the_target_when_the_hero_affects_it()
    {
        FirstFrame.Part1ID = "Timed";
        FirstFrame.AffectType = 1;
        var hero = new SceneObject().Add<KZCharacterHero>();
        hero.IsActiveTick = false;
        Request("Event", "done");
        Step(2);
        // Read from the running effect, so Timed must still be playing after two steps.
        var context = SceneObject.FindFirst<KZGameEffect>()!.eContext!;
        Assert.Same(hero, context.source);
        Assert.Equal(hero.instanceId, context.SourceInstID);
        Assert.Same(_context.m_pTarget1, context.target);
        Assert.Equal(KZGameEffectHolderType._E_EF_HOLDER_TARGET, context.holderType);
    }

    [Fact]
    public void Every_request_is_called_back_in_its_turn()
    {
        // Three requests in a row: one that can't play, one whose callback asks for another event
        // and then throws, and one made while the others wait.
        Request("Unknown", "unknown");
        Events.PlayEventEffect("Event", _context, () =>
        {
            Request("Event", "from a callback");
            throw new InvalidOperationException("broken callback");
        });
        Request("Event", "while busy");
        // Not even the failed request is called back inside the call. Callers can rely on
        // PlayEventEffect returning first.
        Assert.Empty(_calledBack);
        Step();
        Assert.Equal(["unknown"], _calledBack);

        StepUntil(() => Events.IsFinishEvent);
        // The request from the callback was made last and so comes last. The exception neither
        // stops the queue nor loses that request.
        Assert.Equal(["unknown", "while busy", "from a callback"], _calledBack);
        var next = new KZInterEventContext(null, null);
        Events.PlayEventEffect("Event", next, null);
        // With nothing waiting, a request is taken up at once, without a step. It may have no
        // callback and an empty context.
        Assert.Same(next, Events.eventContext);
        Assert.Collection(Complaints, line => Assert.Contains("no row Unknown", line), line => Assert.Contains("broken callback", line));
    }
}
