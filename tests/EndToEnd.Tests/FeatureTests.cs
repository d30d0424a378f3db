using Halvane;
using Zarnock.Engine.Loop;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Tests of one feature, on Tuesday, 10 February 2026. Nothing may be logged as an error.</summary>
public abstract class FeatureTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly string[] m_features;
    string? m_lesson;

    protected FeatureTests(params string[] features)
    {
        m_features = features;
        Start();
    }

    protected ManualClock Clock { get; } = new(new DateTimeOffset(2026, 2, 10, 12, 0, 0, TimeSpan.Zero));
    protected PlayedGame Played { get; private set; } = null!;

    /// <summary>Has the player get a lesson with the next start, which then doesn't wait for the menu.</summary>
    protected void Forget(string lesson)
    {
        m_lesson = lesson;
        var storage = Get<TutorialStorageModel>();
        storage.Data.CompletedTutorials.Remove(lesson);
        storage.Save();
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Played.Dispose();
        m_folder.Dispose();
        Assert.Empty(Played.Errors);
    }

    protected static string Read(GlyphoraBase label) => PlayedGame.Read(label);

    protected T Get<T>() where T : class => Played.Container.Resolve<T>();

    /// <param name="solved">Levels of the campaign that count as solved. The next one is still an easy one.</param>
    protected void Restart(int? solved = null)
    {
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = solved ?? campaign.Data.CurrentLevelIndex.Value;
        campaign.Save();
        Played.Quit();
        Assert.Empty(Played.Errors);
        Played.Dispose();
        Start();
    }

    protected void SolveCampaignLevel()
    {
        Played.StartLevel();
        Played.SolveLevel();
        Played.GoOn();
    }

    void Start()
    {
        Played = new(m_folder.Path, clock: Clock, features: m_features, lessons: m_lesson is null ? [] : [m_lesson]);
        if (m_lesson is null) Played.WaitForMenu();
        m_lesson = null;
    }
}
