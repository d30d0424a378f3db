/*
 * Builds the node tree of the start scene: the loader, and beside it one canvas with the loading
 * and splash screens.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.App;

sealed class CoreLoaderTemplate : Template<CoreLoader>
{
    /// <summary>Above all panels but those that the start waits for.</summary>
    internal const int SortingOrder = 1000;

    protected override Node Build(CoreLoader loader)
    {
        // Both controllers come first because the tree below takes their nodes; the splash is
        // added last, in front of the loading screen.
        loader.m_loadingScreenController = new LoadingScreenTemplate().Create();
        loader.m_splashScreenController = new SplashScreenTemplate().Create();
        return new("CoreLoader")
        {
            loader,
            new Node("Canvas")
            {
                new Canvas { SortingOrder = SortingOrder }, new CanvasRaycaster(),
                loader.m_loadingScreenController.Node,
                loader.m_splashScreenController.Node,
            },
        };
    }
}
