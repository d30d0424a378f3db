namespace Zarnock.Game.Services;

public static class IgnoreListConstants
{
    /// <summary>What was agreed to on one device, and holds for no other.</summary>
    public static IReadOnlyCollection<Type> Agreements { get; } = [typeof(GdprModel), typeof(IdfaModel), typeof(IdfaProjectDataModel)];

    /// <summary>What belongs to one device and stays out of reports: its receipts too.</summary>
    public static IReadOnlyCollection<Type> IgnoreCloudSaveDataModelList { get; } = [typeof(PurchasesDataModel), .. Agreements];
}
