using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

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
