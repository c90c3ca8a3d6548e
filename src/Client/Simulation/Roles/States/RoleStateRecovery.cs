namespace Game;

/// <summary>Regenerates HP, energy and charge periodically.</summary>
public class RoleStateRecovery : WorldObjectStateRecovery
{
    private Cycle _hp, _energy, _charge;

    public new RoleModel model => (RoleModel)base.model;

    public override void Reset() => _hp = _energy = _charge = default;

    public void ClearHpRecoveryTick() => _hp.frameTick = 0;
    public void ClearEnergyRecoveryTick() => _energy.frameTick = 0;
    public void ClearChargeRecoveryTick() => _charge.frameTick = 0;

    /// <summary>Returns how many logic frames of the current energy regeneration cycle have passed.</summary>
    public int GetEnergyRecoveryMod() => model.meta.energy_recovery_cycle < 1 ? 0 : _energy.frameTick % model.meta.energy_recovery_cycle;

    public override void Simulate()
    {
        if (!GameMain.s_gameLogic.HasPreOver()) return;
        if (model.HasState(StateType.Dead))
        {
            _hp.frameTick = _energy.frameTick = _charge.frameTick = 0;
            return;
        }
        RoleMeta meta = model.meta;
        if (_hp.Step(meta.hp_recovery_cycle, model.Hp < model.MaxHP) && !model.HasState(StateType.Fight))
        {
            int step = RoleModel.Raised(meta.hp_recovery, model.AttrHpRecoveryBonus);
            model.owner.AddHP(model.HasState(StateType.Hole) ? step * 4 : step, null);
        }
        if (_energy.Step(meta.energy_recovery_cycle, model.Energy < model.MaxEnergy))
            model.AddEnergy(RoleModel.Raised(meta.energy_recovery, model.AttrEnergyRecoveryBonus));
        if (_charge.Step(meta.charge_recovery_cycle, model.Charge < model.MaxCharge))
            model.AddCharge(RoleModel.Raised(meta.charge_recovery, model.AttrChargeRecoveryBonus), true);
    }

    private struct Cycle
    {
        public int frameTick;
        private bool _isRunning;

        /// <summary>Counts one logic frame. Returns true at the end of a regeneration cycle.</summary>
        /// <param name="length">The length of a cycle in logic frames.</param>
        /// <param name="isMissing">Whether the HP, energy or charge is below its maximum. If it isn't, no new cycle starts.</param>
        public bool Step(int length, bool isMissing)
        {
            if (length < 1) return false;
            if (!_isRunning)
            {
                if (!isMissing) return false;
                _isRunning = true;
                frameTick = 0;
                return false;
            }
            if (++frameTick % length != 0) return false;
            _isRunning = false;
            return true;
        }
    }
}
