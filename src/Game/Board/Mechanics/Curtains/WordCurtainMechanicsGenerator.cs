/*
 * Connects the curtain tag of a level to the generator of its kind. Initialize picks the generator
 * and keeps the parameters, and generation, moves and cleanup are then passed on to it. With no
 * generator chosen, these calls do nothing of their own.
 */
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Hangs the curtains of <c>&lt;curtain t=crystal v=…&gt;</c> over words. All curtains of a level are of one kind.</summary>
public sealed class WordCurtainMechanicsGenerator(
    WordCurtainConfig config, WordCrystalCurtainGenerator crystalGenerator, WordNumericCurtainGenerator numericGenerator) : BaseFieldMechanicGenerator
{
    /// <summary>Null while curtains are switched off.</summary>
    IWordCurtainGenerator? m_generator;
    string m_currentParameters = "";

    /// <summary>
    /// A tag without t counts as crystal. The comparison is exact, so any other value, even Crystal
    /// with a capital, gives Index.
    /// </summary>
    public static EWordCurtainType TypeOf(TagParseData tag) =>
        tag.Parameters.GetValueOrDefault("t", "crystal") == "crystal" ? EWordCurtainType.Crystal : EWordCurtainType.Index;

    public override string GetName() => "[Word Curtain]";
    public override int Priority => 10;

    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        if (!config.RemoteData.IsEnabled) return;
        base.Initialize(fieldController, tagParseData);
        // Only the first tag is read, so the list must not be empty; its kind and its v value
        // stand for the whole level.
        m_generator = TypeOf(tagParseData[0]) == EWordCurtainType.Crystal ? crystalGenerator : numericGenerator;
        m_currentParameters = tagParseData[0].Parameters.GetValueOrDefault("v", "");
    }

    public override Task GenerateMechanics() =>
        m_generator?.GenerateMechanics(m_currentParameters, m_baseFieldController, m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId)?.WordCurtainSaveDataList)
        ?? Task.CompletedTask;

    public override void DeInitialize()
    {
        base.DeInitialize();
        m_generator?.DeInitialize();
    }

    protected override void MechanicProcess(EndMoveData endMoveData) => m_generator?.MechanicProcess(endMoveData);
}
