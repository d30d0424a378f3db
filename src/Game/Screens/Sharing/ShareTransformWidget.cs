using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Marks the part of a screen that is seen on a shared picture.</summary>
public sealed class ShareTransformWidget : Component
{
    [Wired] internal UiRect m_screenShotTransform = null!;

    public UiRect ScreenShotTransform => m_screenShotTransform;
}
