/*
 * Checks how the coin count on the panel follows the user's balance when coins are announced
 * before they are paid in. Each test starts a whole game and gives the user 100 coins before the
 * panel opens, then fires announcements and changes the balance by hand. The callbacks are counted
 * in m_called, so an assertion pairs the number on show with how many announcers were released.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.App;

public sealed class CoinsPanelTests : IDisposable
{
    readonly StartedGame m_game = new();
    readonly User m_user;
    readonly CoinsPanel m_panel;
    int m_called;

    public CoinsPanelTests()
    {
        m_game.Until(() => m_game.IsLoaded);
        m_user = m_game.Container.Resolve<User>();
        m_user.CoinsCount = 100;
        m_panel = m_game.Get(() => m_game.Container.Resolve<UIManager>().ShowPanelType<CoinsPanel>())!;
        m_game.Host.Step();
    }

    public void Dispose() => m_game.Dispose();

    void Announce(double coins) => m_game.Container.Signals.Fire(new CoinsAwaiter(coins, m_panel.Node, () => m_called++));

    [Fact]
    public void Announced_coins_arrive_one_by_one()
    {
        // The announcement has to come before the balance rises; it is what keeps 100 on show
        // while the user already has 150.
        Announce(50);
        m_user.CoinsCount += 50;
        Assert.Equal((100, 0), (m_panel.ShowedCoins, m_called));

        // A purchase meanwhile counts at once, and only once.
        m_game.Host.Step(0.5);
        m_user.CoinsCount -= 30;
        Assert.Equal(70, m_panel.ShowedCoins);

        m_game.Until(() => m_panel.ShowedCoins > 70);
        // The first arrival adds 5 to the 70 left by the purchase. The callback waits for the last
        // one, at 100 + 50 - 30 = 120.
        Assert.Equal((75, 0), (m_panel.ShowedCoins, m_called));
        m_game.Until(() => m_called > 0);
        Assert.Equal((120, 1), (m_panel.ShowedCoins, m_called));
    }

    [Fact]
    public void Whoever_announced_coins_never_waits_in_vain()
    {
        Announce(5);
        // Spending releases the announcer although no coins came, and 100 - 20 is shown at once.
        m_user.CoinsCount -= 20;
        Assert.Equal((80, 1), (m_panel.ShowedCoins, m_called));

        Announce(5);
        Announce(5);
        // A second announcement releases the first, so one of these two is still waiting until the
        // panel is hidden.
        Assert.Equal(2, m_called);
        m_user.CoinsCount += 5;
        m_game.Host.Step(0.5);
        m_game.Container.Resolve<UIManager>().HidePanel<CoinsPanel>();
        m_game.Until(() => m_panel.IsDestroyed);
        Assert.Equal((85, 3), (m_panel.ShowedCoins, m_called));
    }
}
