using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

public sealed class TutorialInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<TutorialTargetView>().FromTemplate(Template.Of<TutorialTargetViewTemplate>());
        Container.Bind<TutorialConfig>();
        Container.BindAll<TutorialManager>();
        Container.Bind<TutorialCompleter>();
        Container.BindAll<TutorialProgressProvider>();
        Container.BindAll<PopupAllowance>();
        Container.BindInterfaces<TutorialActivationElement>();
        Container.Signals.Declare<TutorialNeedStartSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialStartedSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialPanelShowedSignal>(SignalRule.Optional);
        Container.Signals.Declare<TutorialCompletedSignal>(SignalRule.Optional);
        Container.Signals.Declare<AllTutorialsCompletedSignal>(SignalRule.Optional);
        Container.Signals.Declare<BlockerTutorialCompletedSignal>(SignalRule.Optional);
        LevelLessons.Bind(Container);
    }
}

public static class TutorialBindings
{
    /// <summary>Adds a lesson to the game. Of those that are due at once, the one that was added first is given first.</summary>
    public static TutorialHandler BindTutorial<TPanel>(this Container container, string tutorialId, TutorialEventTracker tracker, params TutorialCondition[] conditions)
        where TPanel : TutorialPanel
    {
        var handler = new TutorialHandler(tracker, conditions);
        container.Bind<TutorialData>().From(new TutorialData(tutorialId, handler, new TutorialVariant(PanelAssetReference.Of<TPanel>())));
        return handler;
    }
}
