using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>One event of the shipped calendar, played by somebody who has come far enough for it.</summary>
/// <param name="features">The remote values that it needs.</param>
public abstract class PlayedEventTests(int solved, params string[] features) : IDisposable
{
    readonly TestFolder m_folder = new();

    /// <summary>For whoever wants to look at the screens from the next start on.</summary>
    private protected Vector2Int? m_pictureSize = PictureFolder is null ? null : new(540, 1166);

    protected ManualClock Clock { get; } = new();
    protected PlayedGame Game { get; private set; } = null!;
    /// <summary>Those that the player has not had yet.</summary>
    protected virtual string[] Lessons => [];

    protected int Hints => Get<HintStorageModel>().Data.HintCount;

    /// <summary>A folder for pictures of the screens on the way, for whoever wants to look at them.</summary>
    static string? PictureFolder => Environment.GetEnvironmentVariable("EVENT_PICTURES");

    public void Dispose()
    {
        var errors = Game.Errors;
        Game.Dispose();
        m_folder.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(errors);
    }

    protected T Get<T>() where T : class => Game.Container.Resolve<T>();

    protected void Start(int month, int day)
    {
        Clock.UtcNow = new(2026, month, day, 12, 0, 0, TimeSpan.Zero);
        (Game = new(m_folder.Path, clock: Clock, lessons: Lessons)).WaitForMenu();
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = campaign.Data.CurrentLevelPointer.Value = solved;
        campaign.Save();
        Restart();
    }

    protected void Restart(string[]? lessons = null)
    {
        Game.Quit();
        Assert.Empty(Game.Errors);
        Game.Dispose();
        Game = new(m_folder.Path, m_pictureSize, Clock, features, lessons ?? Lessons);
        Game.WaitFor<EndlessMenuPanel>();
    }

    protected void Look(string name)
    {
        if (PictureFolder is not null) Game.TakePicture().Save(Path.Combine(PictureFolder, $"{name}.png"));
    }

    /// <summary>Buys what the open offer sells.</summary>
    /// <param name="days">For so long, the player is away from the open store.</param>
    protected void BuyOffer(int days = 0)
    {
        Game.Tap(Game.WaitFor<BaseEventOfferPanel>().PurchaseButton.Node);
        Game.Wait(2);
        Clock.Advance(TimeSpan.FromDays(days));
        Game.Tap(Scene.FindAll<AbstractUiPanel>().Single(panel => panel.Name == "Checkout").Node.FindBelow<Button>()!.Node);
        Game.WaitUntil(() => PlayedGame.Find<BaseEventOfferPanel>() is null, "for the offer to close");
    }

    /// <summary>Escape leads out of everything.</summary>
    protected void CloseAll()
    {
        for (var popup = 0; popup < 10; popup++)
        {
            Game.Wait(3);
            if (Game.ScreenName == "menu") return;
            Game.Press(Key.Escape);
        }
        Assert.Fail("The menu is out of reach.");
    }
}
