using Halvane;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Tests of one feature, on Tuesday, 10 February 2026. Nothing may be logged as an error.</summary>
public abstract class FeatureTests : IDisposable
{
    readonly TestFolder m_folder = new();
    readonly string[] m_features;

    protected FeatureTests(params string[] features)
    {
        m_features = features;
        Start();
    }

    protected ManualClock Clock { get; } = new(new DateTimeOffset(2026, 2, 10, 12, 0, 0, TimeSpan.Zero));
    protected PlayedGame Played { get; private set; } = null!;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Played.Dispose();
        m_folder.Dispose();
        Assert.Empty(Played.Errors);
    }

    protected static string Read(GlyphoraBase label) => label.RawText.ToString();

    protected T Get<T>() where T : class => Played.Container.Resolve<T>();

    /// <param name="solved">Levels of the campaign that count as solved. The next one is still an easy one.</param>
    protected void Restart(int? solved = null)
    {
        var campaign = Get<EndlessStorageModel>();
        campaign.Data.CurrentLevelIndex.Value = solved ?? campaign.Data.CurrentLevelIndex.Value;
        campaign.Save();
        Played.Host.Quit();
        Played.Host.Run();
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

    void Start() => (Played = new(m_folder.Path, clock: Clock, features: m_features)).WaitForMenu();
}
