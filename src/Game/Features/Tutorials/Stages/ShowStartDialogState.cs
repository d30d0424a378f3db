using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The same about one cell, which is marked meanwhile.</summary>
public sealed class ShowStartDialogState : ShowCustomDialogState
{
    /// <summary>A term with places for the cell's number and letter; empty leaves the words of the template.</summary>
    internal string m_dialogTextFormat = "";
    internal int m_cellIndex;

    protected override void Show(BaseFieldController field)
    {
        if (field.GetCellControllers().Find(cell => cell.Data.Index == m_cellIndex) is not { } target)
        {
            Complete();
            return;
        }
        if (m_dialogTextFormat != "") m_popupWidget.m_messageText.SetText(ShowCellInfoTutorialStage.Describe(m_dialogTextFormat, target));
        target.SetActiveTutorialBar(true);
        OnLeave(() => target.SetActiveTutorialBar(false));
        base.Show(field);
    }
}
