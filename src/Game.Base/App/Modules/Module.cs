using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>A part of the game that is loaded, shown and hidden by its name.</summary>
public abstract class Module : BaseModule
{
    internal Camera? m_camera;
    /// <summary>What is there only while the module is shown.</summary>
    internal Node? m_environment;

    /// <summary>Its screen tells when the module is loaded and when it is shown.</summary>
    public bool Dependent { get; set; }

    [Inject] public Context Context { get; private set; } = null!;

    protected sealed override Type BaseClass => typeof(Module);

    protected override void OnInit() => SetState(IsShowed.Value);

    protected override void OnLoadAssets()
    {
        if (!Dependent) OnAssetsLoaded(true);
    }

    protected override void OnShow()
    {
        SetState(true);
        if (!Dependent) OnShowed();
    }

    protected override void OnHide() => SetState(false);

    protected void SetState(bool state)
    {
        if (m_camera is not null) m_camera.Enabled = state;
        if (m_environment is not null) m_environment.ActiveSelf = state;
    }
}

/// <summary>Implemented by a module that begins its work behind the loading screen.</summary>
public interface IModuleLoadingWaiter
{
    bool NeedWaitLoadingScreen();
}
