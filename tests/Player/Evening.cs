using System.Diagnostics;
using System.Globalization;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Player;

/// <summary>
/// Looks at every screen of the menu, then plays level after level in a window, loses some, looks at what the menu offers, and now and then
/// puts the game aside in the middle of a level: what it then takes from the machine should be the same in the first hour and in the last.
/// </summary>
sealed class Evening(PlayedGame game, HurriedClock clock, TextWriter told)
{
    /// <summary>The window draws sixty times a second. A movement still has frames enough at four times its speed.</summary>
    public const int FramesPerSecond = 60 / Speed;
    const int Speed = 4;
    const int LevelsBetweenRests = 10, LevelsBetweenDefeats = 3;
    /// <summary>After a minute the game takes the player for gone.</summary>
    const double SecondsOfRest = 70;

    int m_won, m_looks, m_letters, m_nextRest;
    bool m_hasLooked;

    public void Play(int levels)
    {
        game.Host.Loop.FrameRendering.Add(StayAwake);
        clock.Speed = Speed;
        LookThroughMenu();
        while (m_won <= levels)
        {
            switch (game.WaitForAnyScreen())
            {
                case "menu" when m_hasLooked: game.StartLevel(); break;
                case "menu": LookAround(); break;
                case "level": PlayOn(); break;
                case "lost": game.Revive(); break;
                case "won": GoOn(); break;
            }
        }
    }

    void LookThroughMenu()
    {
        game.WaitForMenu();
        foreach (var button in PlayedGame.Find<MenuFooterWidget>()!.m_buttons)
        {
            if (!button.m_root.ActiveSelf) continue;
            game.Tap(button.Node);
            game.Wait(3);
            game.WaitForMenu();
        }
    }

    /// <summary>Takes up one of the things that the menu offers, another each time.</summary>
    void LookAround()
    {
        m_hasLooked = true;
        var offers = Scene.FindAll<Button>().FindAll(static button => button.IsWithinReach() && button.Node.FindAbove<EndlessModeStartButtonWidget>() is null);
        if (offers.Count == 0) return;
        game.Tap(offers[m_looks++ % offers.Count].Node);
        game.Wait(3);
    }

    void PlayOn()
    {
        if (game.Field.IsFieldCompleted())
        {
            game.Host.Step();
            return;
        }
        if (++m_letters >= 4 && m_won >= m_nextRest) Rest();
        game.Field.GetCellControllers().Find(static cell => cell.BombView?.BombData.BombState == BombState.Active)?.OnCellClick();
        if (m_letters is > 4 and < 12 && m_won % LevelsBetweenDefeats == 1) game.TapWrongLetter();
        else game.TapRightLetter();
    }

    void GoOn()
    {
        game.Wait(2);
        // Some results are left without a tap.
        if (game.ScreenName == "won") game.TapNext();
        // A result that has more to show is met again.
        if (m_letters > 0) m_won++;
        (m_letters, m_hasLooked) = (0, false);
        game.Wait(1);
    }

    void Rest()
    {
        m_nextRest = m_won + LevelsBetweenRests;
        game.Host.Loop.FrameRendering.Remove(StayAwake);
        clock.Speed = 1;
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < SecondsOfRest;) game.Host.Step();
        told.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"After {m_won,3} levels: {Environment.WorkingSet >> 20} MB, {GC.GetTotalMemory(forceFullCollection: false) >> 20} MB of it the game's own objects"));
        clock.Speed = Speed;
        game.Host.Loop.FrameRendering.Add(StayAwake);
    }

    /// <summary>The game sleeps where nothing moves. Who plays by counting frames can't wait for that.</summary>
    void StayAwake() => game.Host.Post(static () => { });
}
