/*
 * Measures a frame of 200 idle characters built from a small set of tables and templates.
 * WriteContent is handed to the base constructor and writes that content, and the constructor's
 * body then lets the factory build the characters from it. Step ticks entities, events and
 * effects, then the game, all by the same time. Ten steps run before the measure.
 */
using System;
using Engine;
using KZ;

namespace Bench.entities;

/// <summary>Half of the characters are animated by their controller and half by a graph. Each has a physics body.</summary>
public sealed class IdleCharacterMeasures : MeasuredClient
{
    const int Characters = 200;
    const float Frame = 1 / 30f;

    public IdleCharacterMeasures() : base(WriteContent)
    {
        // The entities get their root before the first of them is created.
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        for (int i = 0; i < Characters; i++)
        {
            // All use the entry with ID 1 in the character table. Even numbers ask for the
            // director, odd ones do not, which gives 100 of each.
            var character = KZEntityFactory.getInstance.CreateMonsterWithId(1, usingDirectorApi: i % 2 == 0);
            if (!character) throw new InvalidOperationException("The factory has built no character");
            // Two units apart along x, from 0 to 398.
            character.MoveTo(2 * i, 0, 0);
        }
        for (int i = 0; i < 10; i++) Step();
    }

    [Measure("A frame of 200 idle characters, with idle effects, triggers and interaction events", TargetBytes = 0)]
    public void Step()
    {
        KZEntityMgr.getInstance.TickObjects(Frame);
        KZInterEventMgr.getInstance.TickEvents(Frame);
        KZGameEffectMgr.getInstance.TickEffectInsts(Frame);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(Frame);
        Game.Step(Frame);
    }

    static string WriteContent(string source)
    {
        void Write(string file, string text) => WholeFile.Write($"{source}/{file}", text);

        Write("tables/bundle.txt", "tables");
        Write("tables/SDConfig.txt", "{}");
        // The tables form a chain: character 1 names model 1, and model 1 names Figure.prefab. A
        // change of an ID or path has to be made at both ends.
        Write("tables/SDCharacter.txt", """{ "1": { "ID": 1, "ModleID": 1, "MaxHP": 10 } }""");
        Write("tables/SDCharacterModel.txt", """{ "1": { "ID": 1, "PrefabPath": "Figure.prefab" } }""");
        Write("templates/bundle.txt", "models");
        // A loop of one second that lifts the Chest from 1 to 1.1. The path has to match the name
        // of a child in Figure.prefab.
        Write("templates/Idle.anim", """
            <AnimationClip loop="true">
              <tracks><i path="Chest" member="position"><y><key t="0" v="1"/><key t="1" v="1.1"/></y></i></tracks>
            </AnimationClip>
            """);
        // The state has the same name as the clip type in the prefab's graph, and both lead to
        // Idle.anim, so the two halves play the same clip.
        Write("templates/States.asset", """
            <AnimatorController><layers><i><states><i name="Common_Idle" clip="Idle.anim"/></states></i></layers></AnimatorController>
            """);
        // Carries an animator as well as a graph binding, so one prefab serves both kinds of
        // character.
        Write("templates/Figure.prefab", """
            <Object>
              <Animator controller="States.asset"/>
              <KZPlayableGraphBindingComponent>
                <clipTypes><i>Common_Idle</i></clipTypes>
                <clips><i>Idle.anim</i></clips>
              </KZPlayableGraphBindingComponent>
              <Object name="Chest"/>
              <Object name="Collider"><CapsuleCollider/><Body isKinematic="true"/></Object>
            </Object>
            """);
        return source;
    }
}
