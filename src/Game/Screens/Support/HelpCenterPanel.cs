using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>Questions that are often asked: the terms "help.N.question" and "help.N.answer". One answer is open at a time.</summary>
public sealed class HelpCenterPanel : UIPanelAnimated, IGameplayPauseElement
{
    internal readonly List<(Button Question, Node Answer)> m_articles = [];
    [Wired] internal Button m_closeButton = null!;

    protected override void OnAwake()
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        foreach (var (question, answer) in m_articles) question.Clicked += () => Open(answer.ActiveSelf ? null : answer);
        Open(null);
    }

    void Open(Node? opened)
    {
        foreach (var (question, answer) in m_articles)
        {
            answer.ActiveSelf = answer == opened;
            question.Node.FindName("plus")!.ActiveSelf = answer != opened;
            question.Node.FindName("minus")!.ActiveSelf = answer == opened;
        }
    }
}
