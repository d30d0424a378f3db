using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Without the flags the game still starts, with its settings as they came.</summary>
class GrowthbookWaiter : AbstractWaiter
{
    [Inject] readonly GrowthbookIniter m_initer = null!;
    [Inject] readonly GrowthbookDataMigration m_migration = null!;
    [Inject] readonly GrowthbookErrorLogger m_errors = null!;

    public override int Order => -66;

    [Inject] protected GrowthbookConfig Config { get; private set; } = null!;

    public override async Task<bool> Execute(CancellationToken token)
    {
        // A full disk is no reason to play without the flags.
        Engine.Log.Try(m_migration.Start);
        if (!await m_initer.Init(await ChooseUrl(token), token)) ReportFailure();
        return true;
    }

    protected virtual Task<string> ChooseUrl(CancellationToken token) => Task.FromResult(Config.ConnectionUrlProd.Url);

    protected virtual void ReportFailure() => m_errors.LogError("Growthbook initialization error");
}
