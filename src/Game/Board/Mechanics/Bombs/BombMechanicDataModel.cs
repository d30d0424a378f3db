using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Board;

/// <summary>Gives each new attempt at a level the next of its sets of bombs.</summary>
[StoredAs("Zarnock.Board.BombMechanicDataModel")]
public sealed class BombMechanicDataModel : BinaryDataModel<BombMechanicData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public int GetOrCreateCurrentPresetIndex(string levelId)
    {
        if (Data.LevelId == levelId) return Data.PresetIndex;
        (Data.LevelId, Data.PresetIndex) = (levelId, 0);
        Save();
        return 0;
    }

    public void IncreasePresetIndex(int maxPresetsCount)
    {
        Data.PresetIndex = maxPresetsCount < 1 ? 0 : (Data.PresetIndex + 1) % maxPresetsCount;
        Save();
    }
}
