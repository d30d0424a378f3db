using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>Questions that are often asked: the terms "help.N.question" and "help.N.answer". One answer is open at a time.</summary>
public sealed class HelpCenterPanel : UIPanelAnimated, IGameplayPauseElement
{
    internal readonly List<(Button Question, Node Answer)> m_articles = [];
    [Wired] internal ScrollRect m_list = null!;
    [Wired] internal Button m_closeButton = null!;

    protected override void OnAwake()
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        foreach (var (question, answer) in m_articles) question.Clicked += () => Toggle(answer).Forget();
        Open(null);
    }

    async Task Toggle(Node answer)
    {
        Open(answer.ActiveSelf ? null : answer);
        // It has its height when it is drawn.
        await Wait.EndOfFrame(DestroyToken);
        await Wait.NextFrame(DestroyToken);
        if (answer.ActiveSelf) m_list.Reveal(answer.Rect!);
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
