using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Flow;

[StoredAs("Project.Gameplay.MonthlyEvent.Data.MonthlyStorageModel")]
public sealed class MonthlyStorageModel : BinaryDataModel<MonthlyStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The day that is played, for rewards that depend on it. It is not saved.</summary>
    public DateTime LastSelectedLevelData { get; private set; }

    public void SetLastSelectedLevelData(DateTime dateTime) => LastSelectedLevelData = dateTime;

    /// <summary>The calendar opens there when it is not opened from the menu.</summary>
    public void SelectDate(DateTime date)
    {
        (Data.LastSelectedBundle, Data.LastSelectedLevelIndex) = (date, date.Day - 1);
        Save();
    }
}
