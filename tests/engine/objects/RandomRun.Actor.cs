/*
 * Lets a component record in its own flags which steps it has had and compare them with the
 * engine's view whenever a step arrives. The steps check that they are due, update the flags and
 * then call Act, which may make nested operations before the step returns. The flags are set
 * before Act because those operations and the run's checks read them. The run calls BeginFrame
 * before and CheckFrame after each engine frame to check the number of frame and late steps.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Tests.engine.objects;

sealed partial class RandomRun
{
    /// <summary>The probability that a step which is called in every frame makes an operation.</summary>
    const double Seldom = 0.03;

    /// <summary>Checks that each of its steps is due when it is called, and makes operations from inside them.</summary>
    sealed class Actor : ScriptComponent, ITriggerEnter
    {
        /// <summary>
        /// Taken from the static field because the engine constructs the actors; the run sets that
        /// field before it loads the template or any scene.
        /// </summary>
        readonly RandomRun _run = s_current;
        bool _creating, _started;

        /// <summary>The state as the actor knows it from its own steps, to compare with the engine's.</summary>
        public bool Created { get; private set; }
        public bool On { get; private set; }
        public bool Destroyed { get; private set; }

        /// <summary>Its place in the order in which the actors were first enabled; 0 before that.</summary>
        int _place;

        /// <summary>
        /// A disable step clears this and a new enable step does not set it again, so an actor that
        /// was off for part of the frame owes no frame or late step.
        /// </summary>
        bool _onAllFrame;
        int _frameSteps, _lateSteps;

        public bool ShouldBeOn => Enabled && Object.ActiveInScene;

        public void BeginFrame()
        {
            _onAllFrame = On;
            _frameSteps = _lateSteps = 0;
        }

        public void CheckFrame()
        {
            Expect(_frameSteps <= 1 && _lateSteps <= 1, "at most one frame and one late step in a frame");
            if (_onAllFrame) Expect(_frameSteps == 1 && _lateSteps == 1, "a frame and a late step in every frame while it is on");
        }

        protected override void CreateStep()
        {
            Note("create");
            Expect(!Created && Object.ActiveInScene, "created once, on an active object");
            Created = _creating = true;
            try { Act(_run._unrest); }
            finally { _creating = false; }
        }

        protected override void EnableStep()
        {
            Note("enable");
            // While Act runs in CreateStep, _creating is still true, so an enable step that
            // arrives before the create step has returned is reported.
            Expect(Created && !_creating && !Destroyed, "enabled after its creation step and before its destroy step");
            Expect(!On && ShouldBeOn, "enabled when it has become active and enabled");
            On = true;
            // Places start at 1 and are kept when the actor is switched off and on again, because
            // 0 means never enabled.
            if (_place == 0) _place = ++_run._enabled;
            Act(_run._unrest);
        }

        protected override void StartStep()
        {
            Note("start");
            Expect(!_started && On && ShouldBeOn, "started once, while it is on");
            _started = true;
            Act(_run._unrest);
        }

        protected override void FixedStep() => Work("fixed", Seldom);

        protected override void FrameStep()
        {
            _frameSteps++;
            WorkInOrder("frame");
        }

        protected override void LateStep()
        {
            _lateSteps++;
            WorkInOrder("late");
        }

        protected override void PauseStep(bool paused) => Work("pause", Seldom);
        protected override void FocusStep(bool focused) => Work("focus", Seldom);
        protected override void QuitStep() => Work("quit", _run._unrest);
        public void OnTriggerEnter(Collider other) => Work("contact", _run._unrest);

        protected override void DisableStep()
        {
            Note("disable");
            Expect(On, "disabled only after it was enabled");
            Expect(!ShouldBeOn || _run._targets.Contains(this), "disabled only for a reason");
            On = _onAllFrame = false;
            // Only the loss of the object's activity ends routines; switching off the actor alone
            // lets them go on.
            if (Enabled && !Object.ActiveInScene) _run.ExpectRoutinesToEnd(this);
            Act(_run._unrest);
        }

        protected override void DestroyStep()
        {
            Note("destroy");
            Expect(Created && !On && !Destroyed, "destroyed once, after its creation and disable steps");
            Destroyed = true;
            Act(_run._unrest);
        }

        void WorkInOrder(string step)
        {
            // The comparison is strict: after place 3 only 4 or higher may follow, and a second
            // step of the same actor fails too. A missing entry gives 0, which lets place 1 begin.
            Expect(_run._lastInOrder.GetValueOrDefault(step) < _place, $"{step} steps in the order in which they were first enabled");
            _run._lastInOrder[step] = _place;
            Work(step, Seldom);
        }

        void Work(string step, double chance)
        {
            if (!_started || !On || !ShouldBeOn) Expect(false, $"a {step} step only after its start step and while it is on");
            Act(chance);
        }

        void Act(double chance)
        {
            // Throws when the object or one above it is gone; the run finds that in the log.
            _ = Transform.Position;
            _ = Transform.Root.Name;
            _run.Disturb(this, chance);
            // For a chance of Seldom this is 0.03 / 50 = 0.0006 per step.
            if (_run.Happens(chance / 50)) throw new InvalidOperationException(OnPurpose);
        }

        void Note(string step)
        {
            // The actor must be met before it is named, or NameOf would find no index and write
            // -1.
            _run.Meet(Object);
            _run.Trace($"  {step} {_run.NameOf(this)}");
        }

        void Expect(bool holds, string promise) => _run.Expect(holds, this, promise);
    }
}
