/*
 * Registers what lessons need with the container: the view, settings, manager and helpers, then
 * the signals, and last the bindings that LevelLessons adds.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Features.Tutorials;

public sealed class TutorialInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<TutorialTargetView>().FromTemplate(Template.Of<TutorialTargetViewTemplate>());
        Container.Bind<TutorialConfig>();
        Container.BindAll<TutorialManager>();
        Container.Bind<TutorialCompleter>();
        // Whoever asks for ITutorial gets what the container resolves as GameStorageModel, so it
        // has to be able to resolve that.
        Container.Bind<ITutorial>().From(static container => container.Resolve<GameStorageModel>());
        Container.BindAll<TutorialProgressProvider>();
        Container.BindAll<PopupAllowance>();
        Container.BindInterfaces<TutorialActivationElement>();
        // TutorialManager fires the started, panel-showed, completed and all-completed signals,
        // and TutorialProgressProvider listens to three of them.
        Container.Signals.Declare<TutorialNeedStartSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialStartedSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialPanelShowedSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialCompletedSignal>(SignalRule.Optional);
        Container.Signals.Declare<AllTutorialsCompletedSignal>(SignalRule.Optional);
        Container.Signals.Declare<BlockerTutorialCompletedSignal>(SignalRule.Optional);
        LevelLessons.Bind(Container);
    }
}
