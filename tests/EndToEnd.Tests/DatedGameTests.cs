using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Plays the shipped game on a day of the calendar, from a level of the campaign on. Nothing may go wrong in it.</summary>
public abstract class DatedGameTests(params string[] features) : IDisposable
{
    readonly TestFolder m_folder = new();

    protected ManualClock Clock { get; } = new();
    protected PlayedGame Played { get; private set; } = null!;

    /// <summary>The remote values that the next start gets.</summary>
    protected string[] Features { get; set; } = features;

    /// <summary>Those on the board that the player has not had yet; null for all.</summary>
    protected string[]? Lessons { get; set; } = [];

    protected virtual Vector2Int? PictureSize => null;
    protected List<EventStorageData> Running => Get<EventsModuleDataProvider>().GetCurrentEvents();
    protected string SavesFolder => m_folder.Path;
    protected int Hints => Get<HintStorageModel>().Data.HintCount;

    public void Dispose()
    {
        var errors = Played.Errors;
        Played.Dispose();
        m_folder.Dispose();
        Assert.Empty(errors);
    }

    protected T Get<T>() where T : class => Played.Container.Resolve<T>();

    protected static bool IsThere<T>() where T : class => PlayedGame.Find<T>() is not null;

    protected void Start(int month, int day, int solved, Action<LocalServer>? prepare = null, int year = 2026)
    {
        Clock.UtcNow = new(year, month, day, 12, 0, 0, TimeSpan.Zero);
        (Played = new(m_folder.Path, clock: Clock)).WaitForMenu();
        SetSolved(solved);
        Restart(prepare);
    }

    protected void SetSolved(int solved)
    {
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = solved;
        campaign.Save();
    }

    protected void Restart(Action<LocalServer>? prepare = null, bool isKilled = false)
    {
        if (!isKilled)
        {
            // The clock may have leapt by months, which the game isn't to live through in its last frames.
            Played.Host.Time.MaximumDelta = 1 / 3f;
            Played.Quit();
        }
        Assert.Empty(Played.Errors);
        Played.Dispose();
        Played = new(m_folder.Path, PictureSize, Clock, Features, Lessons);
        prepare?.Invoke(Played.Server);
        Played.WaitFor<EndlessMenuPanel>();
    }

    protected void PressWhenReachable(Key key, UiComponent control)
    {
        Played.WaitUntil(() => control.IsWithinReach(), $"to press {key} on {control.Node.Name}");
        Played.Wait(0.5);
        Played.Press(key);
    }

    /// <summary>Escape leads out of everything.</summary>
    protected void CloseAll()
    {
        for (var popup = 0; popup < 20; popup++)
        {
            Played.Wait(4);
            if (Played.ScreenName == "menu") return;
            Played.Press(Key.Escape);
        }
        Assert.Fail($"The menu is out of reach behind {string.Join(", ", Scene.FindAll<AbstractUiPanel>().Select(panel => panel.Node.Name))}.");
    }
}
