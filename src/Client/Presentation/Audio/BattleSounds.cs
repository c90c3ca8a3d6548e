using QVEngine.LuaType;

namespace Game;

/// <summary>What is heard of a battle besides its skills: who is hit, what is picked up, and a star that comes home.</summary>
public sealed class BattleSounds
{
    private readonly AudioItem _hit = new(), _hurt = new(), _eat = new(), _star = new(), _home = new();

    public void Init()
    {
        Load(_hit, "Hit");
        Load(_hurt, "Hurt");
        Load(_eat, "Eat");
        Load(_star, "Star");
        Load(_home, "Home");
        EventManager events = GameMain.s_eventManager;
        events.AddEventListener(EventMessageType.RoleDamageHP, OnDamage, false);
        events.AddEventListener(EventMessageType.RoleFoodCollect, OnFood, false);
        events.AddEventListener(EventMessageType.RoleStarCollect, OnStar, false);
        events.AddEventListener(EventMessageType.RoleStarCommit, OnHome, false);
    }

    public void Destroy()
    {
        EventManager events = GameMain.s_eventManager;
        events.RemoveEventListener(EventMessageType.RoleDamageHP, OnDamage);
        events.RemoveEventListener(EventMessageType.RoleFoodCollect, OnFood);
        events.RemoveEventListener(EventMessageType.RoleStarCollect, OnStar);
        events.RemoveEventListener(EventMessageType.RoleStarCommit, OnHome);
        _hit.Destroy();
        _hurt.Destroy();
        _eat.Destroy();
        _star.Destroy();
        _home.Destroy();
    }

    private static void Load(AudioItem item, string name)
    {
        item.LoadRes(name);
        item.Init(false, false);
    }

    // Poison and hunger hurt in every moment, which nobody wants to hear.
    private void OnDamage(ObjectDictionary? data)
    {
        if (data?.GetInt(EventKey.RoleHurtType) != (int)HurtType.RoleAttack) return;
        Play(GameLogic.s_roles.playerId == data.GetInt(EventKey.RoleID) ? _hurt : _hit, data);
    }

    private void OnFood(ObjectDictionary? data) => Play(_eat, data);
    private void OnStar(ObjectDictionary? data) => Play(_star, data);
    private void OnHome(ObjectDictionary? data) => Play(_home, data);

    private static void Play(AudioItem item, ObjectDictionary? data)
    {
        if (data != null && GameLogic.s_roles.Get(data.GetInt(EventKey.RoleID))?.view?.audio is { IsHeard: true }) item.Play();
    }
}
