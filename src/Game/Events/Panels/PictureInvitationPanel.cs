using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Invites to an event with a picture of what there is to see or to win.</summary>
public abstract class PictureInvitationPanel : EventInvitationPanel
{
    protected override int EventPanelPriority => 30;
    protected override bool IsExplainedLater => true;

    protected override void ShowEvent(EventStorageData data, bool isNew) => m_timerWidget.Initialize(data);

    internal Node Build(Node picture) =>
        Build(Kit.Text("", 60, out m_messageText, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(), picture);
}
