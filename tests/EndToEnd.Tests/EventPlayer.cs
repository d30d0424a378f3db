using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Somebody well into the campaign, on a day of the shipped calendar, who comes back to the game again and again.</summary>
sealed class EventPlayer : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly string[] m_features;

    /// <param name="features">The keys of the remote values that the game gets.</param>
    public EventPlayer(int month, int day, int solved, params string[] features)
    {
        m_features = features;
        Clock.UtcNow = new(2026, month, day, 8, 0, 0, TimeSpan.Zero);
        (Game = new(m_folder.Path, clock: Clock)).WaitForMenu();
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = solved;
        campaign.Save();
        Game.BecomeSeasoned();
        Restart();
    }

    public ManualClock Clock { get; } = new();
    public PlayedGame Game { get; private set; }

    /// <summary>A folder for pictures of the screens that are passed. Drawing takes time, so none are made without it.</summary>
    static string? Pictures => Environment.GetEnvironmentVariable("EVENT_PICTURES");

    public T Get<T>() where T : class => Game.Container.Resolve<T>();

    public void Restart(TimeSpan after = default, Action<LocalServer>? prepare = null)
    {
        Game.Quit();
        Kill(after, prepare);
    }

    public void Kill(TimeSpan after = default, Action<LocalServer>? prepare = null)
    {
        Assert.Empty(Game.Errors);
        Game.Dispose();
        Clock.Advance(after);
        Game = new(m_folder.Path, Pictures is null ? null : new Vector2Int(540, 1166), Clock, m_features);
        prepare?.Invoke(Game.Server);
        Game.WaitFor<EndlessMenuPanel>();
    }

    /// <summary>Waits until a screen has come to rest.</summary>
    public T See<T>(string picture = "", double seconds = 1) where T : class
    {
        var screen = Game.WaitFor<T>();
        Game.Wait(seconds);
        Look(picture);
        return screen;
    }

    /// <summary>Other popups may come first, and the one that is expected only at the next visit.</summary>
    public T Meet<T>(string picture = "") where T : class
    {
        for (var step = 1; PlayedGame.Find<T>() is null; step++)
        {
            Assert.True(step < 10, $"{typeof(T).Name} does not come.");
            if (step > 1 && Game.ScreenName == "menu") Restart(after: TimeSpan.FromMinutes(10));
            else if (step > 1 && !Game.FollowLesson()) Game.Press(Key.Escape);
            Game.Wait(4);
        }

        return See<T>(picture);
    }

    public void Look(string picture)
    {
        if (Pictures is not null && picture != "") Game.TakePicture().Save(Path.Combine(Pictures, $"{picture}.png"));
    }

    /// <summary>Past whatever is offered or explained on the way.</summary>
    public void ReachBoard()
    {
        for (var step = 1; step < 60 && Game.ScreenName != "level"; step++)
        {
            Game.Wait(0.5);
            if (!Game.FollowLesson() && step % 8 == 0 && Game.ScreenName != "level") Game.Press(Key.Escape);
        }

        Game.WaitForScreen("level");
    }

    /// <summary>Escape leads out of everything.</summary>
    public void CloseAll()
    {
        for (var popup = 0; popup < 10; popup++)
        {
            Game.Wait(4);
            if (Game.ScreenName == "menu") return;
            Game.Press(Key.Escape);
        }

        Assert.Fail("The menu is out of reach.");
    }

    public void Dispose()
    {
        var errors = Game.Errors;
        Game.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }
}
