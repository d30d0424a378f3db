namespace Zarnock.Game.App;

/// <summary>Called when the game is entered. It is another moment than that of <see cref="IAppPostLoadInit"/>, in spite of the method's name.</summary>
public interface IPreLoadInit : IOrder
{
    void PostLoadInit();
}
