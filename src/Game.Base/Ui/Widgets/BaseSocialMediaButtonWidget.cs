/*
 * A click on the button, while it is interactable, runs the base click handling and then opens the
 * stored address through the platform.
 */
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Opens a page in the player's browser.</summary>
public class BaseSocialMediaButtonWidget : UIButtonWidget
{
    internal string m_url = "";

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        OnOpenUrl();
    }

    protected virtual void OnOpenUrl() => GameHost.Current.Platform.Opener.Open(m_url);
}
