/*
 * Runs state machines whose states are components added to a node. AddState creates a state and
 * registers it under an enum id, ChangeState exits the current state and enters another, and a
 * state reaches its machine through Fsm. A machine has no current state until the first successful
 * ChangeState. Exit takes a state's OnEvent off the message bus, while the base Enter registers
 * nothing. The battle variant passes each message type it knows on to a virtual method of its own.
 */
using Engine;
using EventSystem;

namespace Game
{
    /// <summary>
    /// A state machine whose states are components of one node. A state can change to another one while it is being
    /// entered, because it is already the current one when its Enter runs.
    /// </summary>
    public class FSMSystem<T, TState> where T : struct, Enum where TState : FSMState<T, TState>
    {
        readonly Dictionary<T, TState> _stateList = [];
        /// <summary>
        /// Null until the first successful ChangeState. It is set before Enter runs, and
        /// FSMState.OnDestroy compares against it to decide whether Exit is still due.
        /// </summary>
        public TState? _currentState;
        /// <summary>
        /// The state that was left by the last change: null after the first change, and the same as
        /// the current one if a state was entered again.
        /// </summary>
        protected TState? _beforeState;

        /// <summary>
        /// Both checks come before the component is created, so a refused call returns null and
        /// leaves the node and the list as they were.
        /// </summary>
        public State? AddState<State>(Node gameObj, T id) where State : TState, new()
        {
            if (_stateList.ContainsKey(id))
            {
                Logger.Error($"FSM ERROR: Impossible to add state '{id}' because state has already been added");
                return null;
            }
            if (gameObj == null)
            {
                Logger.Error("FSM ERROR: gameObj null reference is not allowed");
                return null;
            }
            var state = gameObj.Add<State>();
            _stateList.Add(id, state);
            // Fsm and Id are not set before this call, so code that runs while the component is
            // being added can't use them.
            state.Init(this, id);
            return state;
        }

        /// <summary>Exits the current state and enters another one, even if it is the same.</summary>
        public void ChangeState(T Id, object? param1 = null, object? param2 = null, object? param3 = null)
        {
            // The lookup comes first, so that an unknown id leaves the current state running
            // instead of exiting it with nothing to follow.
            if (!_stateList.TryGetValue(Id, out var next))
            {
                Logger.Error($"FSM ERROR: Impossible to add transition state '{Id}'. It was not on the list of stateList");
                return;
            }
            if (_currentState != null) _currentState.Exit();
            _beforeState = _currentState;
            _currentState = next;
            // Last, because Enter may change the state again. If B's Enter changes to C, B is
            // exited and C entered inside this call; then the rest of B's Enter runs while C is
            // already current.
            next.Enter(param1, param2, param3);
        }

        public TState? GetCurrentState() => _currentState;
        /// <summary>
        /// Needs a current state, so call it only after a successful ChangeState. GetCurrentState
        /// can be asked at any time.
        /// </summary>
        public T GetCurrentStateID() => _currentState!.Id;

        /// <summary>Removes a state, which can no longer be entered. If it is the current one, it stays so.</summary>
        public void RemoveState(T Id) => _stateList.Remove(Id);
        /// <summary>
        /// Only empties the list: no state is exited or destroyed here, and the current one stays
        /// current.
        /// </summary>
        public void RemoveAllState() => _stateList.Clear();

        /// <summary>
        /// A missing state is logged as an error, so this isn't meant as a test for whether an id
        /// exists.
        /// </summary>
        public TState? GetState(T Id)
        {
            if (_stateList.TryGetValue(Id, out var state)) return state;
            Logger.Error($"FSM ERROR: Failed GetState = {Id}");
            return null;
        }
    }

    /// <summary>
    /// TState is the common base type of a family of states. Passing it along lets Fsm and the
    /// machine's getters return that type without casts.
    /// </summary>
    public abstract class FSMState<T, TState> : Component, Listener where T : struct, Enum where TState : FSMState<T, TState>
    {
        public T Id { get; private set; }
        public FSMSystem<T, TState> Fsm { get; private set; } = null!;

        public void Init(FSMSystem<T, TState> fsm, T ID)
        {
            Fsm = fsm;
            Id = ID;
        }

        public virtual void Enter(object? param1, object? param2, object? param3) { }
        /// <summary>Called when the state is left. Unregisters it from the message bus.</summary>
        public virtual void Exit() => Handler.RemoveListner(OnEvent);
        public virtual void OnEvent(EventSystem.Msg.Base msg) { }

        /// <summary>
        /// Only the current state still needs its Exit; the others have been exited by ChangeState
        /// or were never entered. Fsm is null if the component goes before Init was called. An
        /// override must call this one, or the state may stay registered on the message bus.
        /// </summary>
        protected override void OnDestroy()
        {
            if (Fsm is not null && ReferenceEquals(Fsm._currentState, this)) Exit();
        }
    }

    /// <summary>
    /// Shorthand for machines whose states need no base type of their own.
    /// </summary>
    public class FSMSystem<T> : FSMSystem<T, FSMState<T>> where T : struct, Enum;
    public abstract class FSMState<T> : FSMState<T, FSMState<T>> where T : struct, Enum;
}

namespace GameBattle
{
    /// <summary>
    /// FSMState here is the battle one declared below, so these machines accept only states with
    /// the battle handlers.
    /// </summary>
    public class FSMSystem<T> : Game.FSMSystem<T, FSMState<T>> where T : struct, Enum;

    /// <summary>A state with one handler for each type of battle message.</summary>
    public abstract class FSMState<T> : Game.FSMState<T, FSMState<T>> where T : struct, Enum
    {
        public override void OnEvent(EventSystem.Msg.Base msg)
        {
            // Types without a case are ignored. A new type needs a case here and a virtual method
            // below, and a state that overrides OnEvent must call this one to keep its handlers
            // working.
            switch (msg.Type)
            {
                case eType.None: None(msg); break;
                case eType.Show_Panel: Show_Panel(msg); break;
                case eType.ShowBattleResult: ShowBattleResult(msg); break;
                case eType.BattleStarted: BattleStarted(msg); break;
                case eType.BattleFinished: BattleFinished(msg); break;
                case eType.RoundReady: RoundReady(msg); break;
                case eType.RoundStarted: RoundStarted(msg); break;
                case eType.RoundEnded: RoundEnded(msg); break;
                case eType.ProjectileHited: ProjectileHited(msg); break;
                case eType.RorazHpChanged: RorazHpChanged(msg); break;
                case eType.AttackHited: AttackHited(msg); break;
                case eType.AnimSkillEnded: AnimSkillEnded(msg); break;
                case eType.AnimKnockBackMoveEnd: AnimKnockBackMoveEnd(msg); break;
                case eType.AnimKnockBackBeforeStandUp: AnimKnockBackBeforeStandUp(msg); break;
                case eType.AnimKnockBackEnd: AnimKnockBackEnd(msg); break;
                case eType.AnimThrowProjectile: AnimThrowProjectile(msg); break;
                case eType.AnimUseItem: AnimUseItem(msg); break;
                case eType.AnimStop: AnimStop(msg); break;
                case eType.AnimPlay: AnimPlay(msg); break;
                case eType.EffectDespawnedAutomatically: EffectDespawnedAutomatically(msg); break;
                case eType.FadeOut: FadeOut(msg); break;
                case eType.FadeIn: FadeIn(msg); break;
                case eType.AnimTornadoEnd: AnimTornadoEnd(msg); break;
            }
        }

        /// <summary>
        /// The handlers are empty rather than abstract, so that a state overrides only those for
        /// messages it reacts to.
        /// </summary>
        protected virtual void None(EventSystem.Msg.Base msg) { }
        protected virtual void Show_Panel(EventSystem.Msg.Base msg) { }
        protected virtual void ShowBattleResult(EventSystem.Msg.Base msg) { }
        protected virtual void BattleStarted(EventSystem.Msg.Base msg) { }
        protected virtual void BattleFinished(EventSystem.Msg.Base msg) { }
        protected virtual void RoundReady(EventSystem.Msg.Base msg) { }
        protected virtual void RoundStarted(EventSystem.Msg.Base msg) { }
        protected virtual void RoundEnded(EventSystem.Msg.Base msg) { }
        protected virtual void ProjectileHited(EventSystem.Msg.Base msg) { }
        protected virtual void RorazHpChanged(EventSystem.Msg.Base msg) { }
        protected virtual void AttackHited(EventSystem.Msg.Base msg) { }
        protected virtual void AnimSkillEnded(EventSystem.Msg.Base msg) { }
        protected virtual void AnimKnockBackMoveEnd(EventSystem.Msg.Base msg) { }
        protected virtual void AnimKnockBackBeforeStandUp(EventSystem.Msg.Base msg) { }
        protected virtual void AnimKnockBackEnd(EventSystem.Msg.Base msg) { }
        protected virtual void AnimThrowProjectile(EventSystem.Msg.Base msg) { }
        protected virtual void AnimUseItem(EventSystem.Msg.Base msg) { }
        protected virtual void AnimStop(EventSystem.Msg.Base msg) { }
        protected virtual void AnimPlay(EventSystem.Msg.Base msg) { }
        protected virtual void EffectDespawnedAutomatically(EventSystem.Msg.Base msg) { }
        protected virtual void FadeOut(EventSystem.Msg.Base msg) { }
        protected virtual void FadeIn(EventSystem.Msg.Base msg) { }
        protected virtual void AnimTornadoEnd(EventSystem.Msg.Base msg) { }
    }
}
