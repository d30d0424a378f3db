/*
 * Registers the services of the endless campaign with the container, and the definition by which
 * its mode is started, shown and played automatically. The definition holds factories that get the
 * container when they are called, so binding it creates none of those objects.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

public sealed class EndlessModeInstaller : Installer
{
    /// <summary>Played with cards, it is still the same row of levels.</summary>
    public static LevelModeDefinition Campaign => new(ELevelMode.Endless)
    {
        Info = static container => container.Create<EndlessLevelModeInfo>(),
        Levels = static container => container.Create<EndlessLevelConfigController>(),
    };

    public override void InstallBindings()
    {
        Container.BindSettings<ChangeLevelOnDefeatRemoteConfig>();
        Container.BindAll<EndlessRemoteLevelsLoader>();
        Container.BindAll<EndlessLevelsCountProvider>();
        // Its Order, −101 against the count provider's −100, lets it listen for the count before
        // the provider first asks for it.
        Container.BindAll<EndlessLevelPointerController>();
        Container.Bind<LostLevels>();
        Container.Bind<EndlessModeProvider>();
        Container.Bind<NextCampaignLevel>();
        Container.Bind<QuotesElsewhere>();
        Container.BindAll<CampaignFarewell>();
        Container.Bind<LevelConfigController>();

        // Campaign gives a new definition at each read; the copy keeps its Info and Levels and
        // adds the rest.
        Container.Bind<LevelModeDefinition>().From(Campaign with
        {
            Start = static container => container.Create<EndlessModeLevelStartController>(),
            GamePanel = typeof(EndlessGamePanel),
            AutoPlay = static container => container.Create<EndlessModeTestBehaviour>(),
        });
    }
}
