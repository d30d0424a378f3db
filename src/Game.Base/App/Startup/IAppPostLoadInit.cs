namespace Zarnock.Game.App;

/// <summary>Called once the modules are loaded, before the loading screen goes.</summary>
public interface IAppPostLoadInit : IOrder
{
    void PostLoadInit();
}
