/*
 * Filters the purchases stored in UserPurchaseModel by id, date or price, and averages the prices
 * of what is left. Each query reads the model anew and returns a new array, though its entries are
 * the model's own objects. The averages pass their arguments to the matching GetUserPurchases and
 * its result to the static method, which also covers the empty case.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Answers questions about what the player has bought. Dates are UTC, and both ends of a period belong to it.</summary>
public sealed class UserPurchaseHistoryProvider(UserPurchaseModel model)
{
    List<PurchasingInfo> Purchases => model.Data.PurchasingData;

    /// <summary>0 for none.</summary>
    public static float GetUserAverageCheckValue(PurchasingInfo[] purchases) => purchases.Length == 0 ? 0 : purchases.Average(purchase => purchase.Price);

    public bool HasAnyPurchases() => Purchases.Count > 0;

    /// <summary>The earliest of all dates when nothing was bought.</summary>
    public DateTime GetLastPurchasingDate() => Purchases.Select(purchase => purchase.Date).DefaultIfEmpty().Max();

    /// <summary>
    /// Without arguments nothing is excluded, and the whole history comes back. Ids have to match
    /// exactly, including case.
    /// </summary>
    public PurchasingInfo[] GetUserPurchases(params string[] excludedIds) => [.. Purchases.Where(purchase => !excludedIds.Contains(purchase.PurchaseID))];
    public PurchasingInfo[] GetUserPurchases(DateTime beginning) => GetUserPurchases(beginning, DateTime.MaxValue);
    /// <summary>
    /// A start later than the end gives an empty array.
    /// </summary>
    public PurchasingInfo[] GetUserPurchases(DateTime start, DateTime end) => [.. Purchases.Where(purchase => purchase.Date >= start && purchase.Date <= end)];
    public PurchasingInfo[] GetUserPurchases(float minPrice) => [.. Purchases.Where(purchase => purchase.Price >= minPrice)];
    /// <summary>
    /// The time within the date doesn't matter for the start: 15:30 on the 3rd begins at 00:00 on
    /// the 3rd.
    /// </summary>
    public PurchasingInfo[] GetUserPurchasesForDay(DateTime date) => GetUserPurchases(date.Date, TimeExtensions.GetEndDay(date));

    /// <summary>
    /// With purchases at 2 and 4 the average is 3; excluding the id of the second leaves 2.
    /// </summary>
    public float GetUserAverageCheckValue(params string[] excludedIds) => GetUserAverageCheckValue(GetUserPurchases(excludedIds));
    public float GetUserAverageCheckValue(DateTime beginning) => GetUserAverageCheckValue(GetUserPurchases(beginning));
    public float GetUserAverageCheckValue(DateTime start, DateTime end) => GetUserAverageCheckValue(GetUserPurchases(start, end));
}
