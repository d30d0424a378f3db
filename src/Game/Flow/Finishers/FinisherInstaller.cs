using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>
/// An event with an achievement that is worth naming binds a <see cref="FinisherAbstractItemConfig"/>. A feature with a finisher of its own binds
/// another <see cref="AbstractFinisherConfig"/>.
/// </summary>
public sealed class FinisherInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FinisherSettingsConfig>();
        Container.Bind<FinisherDataProvider>();
        Container.Bind<AbstractFinisherConfig>().From(static container => new DefaultFinisherConfig(container,
        [
            // The rarer, the sooner.
            new(container.ResolveAll<FinisherAbstractItemConfig>()),
            new(
                new FinisherLevelCompletedItemConfig { Id = "levels", Icon = "flag", RecordStep = 25 },
                new FinisherWinStreakItemConfig { Id = "win_streak", Icon = "bolt" }),
            new(
                new FinisherHardLevelItemConfig(ELevelDifficulty.VeryHard) { Id = "very_hard", Icon = "star-full" },
                new FinisherHardLevelItemConfig(ELevelDifficulty.Hard) { Id = "hard", Icon = "star-full" }),
            new(
                new FinisherWordsCompletedItemConfig { Id = "words", Icon = "quill", RecordStep = 250 },
                new FinisherCharactersCompletedItemConfig { Id = "letters", Icon = "key", RecordStep = 1000 },
                new FinisherTimeRecordItemConfig { Id = "time_record", Icon = "clock" }),
            new(
                new FinisherFirstTryLevelCompletedItemConfig { Id = "first_try", Icon = "star-full" },
                new FinisherFasterCompletedItemConfig { Id = "faster", Icon = "clock" },
                new FinisherWinStreakNewRecordItemConfig { Id = "streak_record", Icon = "bolt" }),
        ]));
    }
}
