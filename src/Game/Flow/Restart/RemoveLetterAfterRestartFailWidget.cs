using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>A part of a popup about a lost level that is there only when giving up would hide its letters.</summary>
public sealed class RemoveLetterAfterRestartFailWidget : UiComponent
{
    [Inject] readonly RemoveLetterAfterRestartDataProvider m_provider = null!;

    protected override void OnAwake() => Node.ActiveSelf = m_provider.IsNeedRemoveCharactersOnLevel(LevelDataProvider.CurrentData);

    internal static Node Create()
    {
        var warning = Kit.Text("revive.letters_hidden", 38, FontWeight.SemiBold, Kit.CoralInk, UiRect.Box(100, 60)).OneLine();
        warning.Add(new RemoveLetterAfterRestartFailWidget());
        return warning;
    }
}
