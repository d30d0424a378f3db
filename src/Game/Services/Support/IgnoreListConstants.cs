using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public static class IgnoreListConstants
{
    /// <summary>What belongs to one device and never leaves it: its receipts, and what was agreed to on it.</summary>
    public static IReadOnlyCollection<Type> IgnoreCloudSaveDataModelList { get; } =
        [.. GameTypes.Of<DataModel>().Where(type => type.Name is "PurchasesDataModel" or "IdfaProjectDataModel" or "GdprModel" or "IdfaModel")];
}
