namespace Game;

/// <summary>
/// Makes a bot's decisions. A bot moves in every logic frame, but usually makes a new decision only in every eighth one. Its actions raise
/// the same events as those of players.
/// </summary>
public sealed class AIBrain : AIBehaviours
{
    private const int FirstFrames = 30;
    private const int ThinkFrames = 8;

    /// <summary>Number of logic frames for which a bot flees before its next decision. With fewer, it would keep turning around.</summary>
    private const int FlightFrames = 24;

    /// <summary>If a bot is still as close to its pursuer after this many flights, it fights back.</summary>
    private const int MaxFlights = 3;

    public readonly AIType type;
    private int _tick;
    private int _looksBack;
    private bool _thinks;

    // The enemy from which the bot has fled, its squared distance before that, and the number of flights in vain.
    private Role? _pursuer;
    private Fix _lead;
    private int _flights;

    public AIBrain(Role owner) : base(owner) => type = owner.config.aiType;

    public void Init()
    {
        _tick = GameIDGen.NextAITickID();
        (_thinks, Fix nature) = type switch
        {
            AIType.Attack or AIType.Test => (true, Fix.Ratio(11, 10)),
            AIType.Greedy => (true, Fix.Ratio(10, 10)),
            AIType.Timid => (true, Fix.Ratio(4, 5)),
            _ => (false, Mind.AIAttackNature),
        };
        Mind.AIAttackNature = nature;
        Mind.IsTestAI = type == AIType.Test;
    }

    public int GetTick() => _tick;

    public void Simulate()
    {
        if (!owner.model.Alive) return;
        if (_tick > FirstFrames && _thinks)
        {
            Think();
            Walk();
        }
        _tick++;
    }

    private void Think()
    {
        if (!IfDoThink() || IsOnTheRun()) return;
        if (!ChooseStrategy())
        {
            LeavePoison();
            return;
        }
        if (HasEscapeTarget())
        {
            _looksBack = _tick + FlightFrames;
            // A bot that can't get away fights back.
            if (!SetCoord2EscapeTarget() || HasFledInVain()) (Mind.AttackTarget, Mind.EscapeTarget) = (Mind.EscapeTarget, null);
            else DefendItself();
        }
        if (HasAttackTarget() && IfAttackTargetInRange())
        {
            SetCoord2AttackTarget();
            // Skills would keep the bot in the poison, because roles stand still while they use them.
            if (!IsAlmostHome() && !CanLeavePoison) AttackTarget();
        }
        // A bot that can deliver a star always runs to its base, but may use skills against enemies on the way there.
        if (owner.model.EnableStarSkill) SetCoord2Home();
    }

    private bool HasFledInVain()
    {
        Fix lead = FixMath.DistanceSQDimXZ(owner.model.coord, Mind.EscapeTarget!.model.coord);
        if (Mind.EscapeTarget != _pursuer || lead > _lead) (_pursuer, _lead, _flights) = (Mind.EscapeTarget, lead, 0);
        else _flights++;
        if (_flights < MaxFlights) return false;
        _pursuer = null;
        return true;
    }

    private bool IsOnTheRun() => _tick < _looksBack && HasEscapeTarget() && !owner.model.EnableStarSkill && !IsInPoison;

    // A bot without a target position decides immediately, instead of standing still until its next regular decision.
    private bool IfDoThink() => _tick % ThinkFrames == 0 || IfNothingToDo();

    private bool ChooseStrategy()
    {
        if (!GetEnemyAround()) return HasCollectionTask() && SetCollectionTargetCoord();
        EvaluateAbility();
        return true;
    }

    private void Walk()
    {
        if (IfNothingToDo())
        {
            SetRandomTargetCoord();
            return;
        }
        DirToTargetPosition();
        if (IfCloseToTargetPosition())
        {
            StopMove();
            _looksBack = 0;
        }
        if (IfCollision() && IfDoThink() && !FindWay()) Wander();
    }

    // Deletes the path, because the bot may respawn at another position. The bot keeps its target position.
    public void Die() => Mind.wayPoints.Clear();
    public void Revive() { }
    public void Destroy() => _tick = 0;
}
