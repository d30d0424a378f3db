/*
 * Puts a dark layer over the screen from its data: the permitted zone first, then the translated
 * message or none, then a hole for each target, and only then is the fade shown. Zone and holes go
 * through AddTarget and SetRectMask, which a derived panel can override.
 */
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>Darkens the screen but for what the player is to look at or touch.</summary>
public class HintFadePanel : UiPanelAnimated<HintFadePanelData>
{
    [Wired] internal BaseTutorialFadeWidget m_fadeWidget = null!;
    [Wired] internal TutorialPopupWidget m_popupWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        if (Data is { } data)
        {
            SetRectMask(data.PermittedZone);
            if (data.ShowMessage) m_popupWidget.ShowWidget(new(ShowTapToContinue: false, Terms.Translate(data.Message), default));
            else m_popupWidget.HideWidget();
            foreach (var target in data.FadeTargets)
            {
                var hole = target.FadeWidgetData;
                // By default a target ignores the permitted zone and its data goes on as it is.
                // Otherwise a copy with BlockWithMask set is used, which leaves the caller's data
                // unchanged.
                AddTarget(target.Id, target.IgnorePermittedZone ? hole : hole with { BlockWithMask = true }, target.RectTransform);
            }
        }
        m_fadeWidget.Show();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_fadeWidget.Hide();
    }

    protected virtual void AddTarget(string id, in TutorialFadeWidgetData data, UiRect? followTransform) => m_fadeWidget.AddFade(id, data, followTransform);

    protected virtual void SetRectMask(UiRect rect) => m_fadeWidget.SetRectMask(rect);
}
