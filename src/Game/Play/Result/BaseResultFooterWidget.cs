using Zarnock.Engine.UI;

namespace Zarnock.Game.Play;

/// <summary>What a result has at its foot.</summary>
public abstract class BaseResultFooterWidget : UiComponent
{
    public virtual void ShowWidget() { }

    public virtual void HideWidget() { }
}
