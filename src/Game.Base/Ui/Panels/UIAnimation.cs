using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A way to come and go that panels and widgets share. The callback must come in every case.</summary>
public abstract class UIAnimation
{
    public abstract void Show(Node node, bool showInstant, Action? onCompleted);

    public abstract void Hide(Node node, bool hideInstant, Action? onCompleted);
}
