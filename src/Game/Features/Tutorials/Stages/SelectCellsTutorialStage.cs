namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the cells of a letter, once for each time that the screen is darkened.</summary>
public sealed class SelectCellsTutorialStage : FadeTutorialStage
{
    /// <summary>Empty for that of the selected cell.</summary>
    internal string m_letterValue = "";
    /// <summary>Only these cells; empty for all.</summary>
    internal List<int> m_characterSpecificIndexesList = [];

    protected override bool AddFades()
    {
        if (m_fadeWidget.HasFade(FadeId)) return true;
        var letter = m_letterValue != "" ? m_letterValue : AnswerOf(FieldController?.PrimarySelectedCell) ?? "";
        foreach (var cell in Cells)
            if (letter.Equals(AnswerOf(cell), StringComparison.InvariantCultureIgnoreCase)
                && (m_characterSpecificIndexesList.Count == 0 || m_characterSpecificIndexesList.Contains(cell.Data.Index)))
                AddFade(cell.TutorialBarTransform, isClipped: false);
        return true;
    }
}
