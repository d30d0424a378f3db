using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Regatta;

public sealed class RegattaFinisherParticipantItem : UiComponent
{
    [Wired] internal Glyphora m_progressField = null!;
    [Wired] internal RegattaMedalWidget m_medal = null!;
    [Wired] internal Image m_sail = null!;

    public void Initialize(bool isUser, int place, float progress, float x)
    {
        (Rect.AnchoredPosition, m_sail.Color) = (new(x, 0), isUser ? Kit.Teal : Kit.Plum.WithAlpha(0.9f));
        if (isUser) Node.MoveLast();
        m_medal.SetPlace(place);
        SetProgress(progress);
    }

    public void SetProgress(float progress) => m_progressField.SetText($"{(int)progress}");
}
