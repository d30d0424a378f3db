using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>How digging looks and feels. Times are seconds.</summary>
public sealed class WordsExcavationLocalData
{
    public WordsExcavationFieldViewData FieldViewData = new();
    public float FillWordAnimationDelay = 0.35f, FillCharactersAnimationDelay = 0.07f;
    public float ApplyStageRewardAnimationDelay = 0.2f, GiveGifyAfterCompleteDelay = 1.4f;

    public HapticPreset DestroyCellHapticPattern = HapticPreset.LightImpact, HitCellHapticPattern = HapticPreset.RigidImpact;
    public HapticPreset FillCellHapticPattern = HapticPreset.SoftImpact, ChangeStageHapticPattern = HapticPreset.Success;
    public HapticPreset OpenGiftHapticPattern = HapticPreset.Success, OpenFinishGiftHapticPattern = HapticPreset.HeavyImpact;
}

public sealed class WordsExcavationFieldViewData
{
    /// <summary>In degrees. Each block has one of them, so that they don't all look alike.</summary>
    public List<float> BlocksRotations = [];

    /// <summary>The words take them in turn.</summary>
    public List<Color> CharactersColors = [];

    public List<WordsExcavationFieldCellSizeData> CellSizeData = [];
}
