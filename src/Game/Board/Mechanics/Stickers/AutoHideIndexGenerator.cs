/*
 * Chooses letters when the level is set up and hides the cipher numbers of their cells. Initialize
 * ranks the letters of the original text by frequency, leaves out those readable in the encrypted
 * text, and keeps as many as the first tag's parameter asks for. GenerateMechanics applies that
 * list to the cells, and moves change nothing afterwards.
 */
using System.Globalization;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Takes the numbers off the most frequent letters that are given nowhere, for the whole level.</summary>
public sealed class AutoHideIndexGenerator(TutorialStorageModel tutorialStorageModel) : BaseFieldMechanicGenerator
{
    const string TutorialId = "tutorial_auto_hide_index", TutorialLevelIdPart = "_HiddenCodeTutorial";

    /// <summary>
    /// Starts empty, and Initialize leaves it as it is when the level has no variant.
    /// </summary>
    List<char> m_hideSymbolsList = [];

    public override string GetName() => "[АВТОМАТИЧЕСКОЕ СКРЫТИЕ ИНДЕКСОВ]";
    public override int Priority => 0;

    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        base.Initialize(fieldController, tagParseData);
        if (fieldController.LevelData?.GetCurrentLevelVariant() is not { } variant) return;
        var shown = PellorTextUtils.GetListMostEncounteredCharacters(variant.CurrentTextEncrypted, int.MaxValue);
        var candidates = PellorTextUtils.GetListMostEncounteredCharacters(variant.CurrentTextOriginal, int.MaxValue, shown);
        // At least one tag must be present, though it may lack parameters. Take copes with odd
        // amounts: zero or less gives no letters, and more than there are gives them all.
        m_hideSymbolsList = [.. candidates.Take(GetAmount(tagParseData[0].Parameters.Values.FirstOrDefault(""), candidates.Count))];
    }

    public override Task GenerateMechanics()
    {
        foreach (var letter in m_hideSymbolsList.ConvertAll(static letter => letter.ToString()))
            foreach (var cell in m_baseFieldController.GetCellControllers())
                if (cell.Data.EncryptedSymbolData?.Symbol == letter) cell.SetViewCipherIndex(false);
        // The tutorial counts as done once such a level is generated, and is completed only if it
        // isn't listed yet. The comparison is ordinal, so case matters.
        if (m_baseFieldController.LevelId.Contains(TutorialLevelIdPart, StringComparison.Ordinal)
            && !tutorialStorageModel.Data.CompletedTutorials.Contains(TutorialId)) tutorialStorageModel.CompleteTutorial(TutorialId);
        return Task.CompletedTask;
    }

    protected override void MechanicProcess(EndMoveData endMoveData) { }

    /// <summary>A number of letters, or a share of them: "3", "50%". What is neither hides nothing.</summary>
    internal static int GetAmount(string value, int count)
    {
        // Without a percent sign only whole numbers count: "3" gives 3, while "3.5" or an empty
        // text gives 0.
        if (!value.EndsWith('%')) return int.TryParse(value, CultureInfo.InvariantCulture, out var amount) ? amount : 0;
        // Halves go to the even number: "50%" of 5 letters is 2.5 and gives 2, "50%" of 7 is 3.5
        // and gives 4.
        return double.TryParse(value.RemoveSuffix("%"), CultureInfo.InvariantCulture, out var percents) ? (int)Math.Round(percents * count / 100, MidpointRounding.ToEven) : 0;
    }
}
