using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

public sealed class NoEndlessLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;
    [Inject] EndlessLevelsCountProvider LevelsCountProvider { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => EndlessRemoteLevelsLoader;

    /// <summary>As long as nobody knows how many there are, there may be more.</summary>
    protected override bool LevelsChainFinished() => LevelsCountProvider.IsLevelsChainEnded && LevelsCountProvider.GetMaxLevelsCount() > 0;

    protected override Task TryLoadBundle(string trigger, CancellationToken token)
    {
        // Each attempt, automatic or manual, also requests the metafile, before the load itself
        // begins.
        LevelsCountProvider.RequestMetafile();
        return base.TryLoadBundle(trigger, token);
    }
}
