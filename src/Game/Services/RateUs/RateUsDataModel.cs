/*
 * Ties RateUsData to the storage name its saved state is kept under.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[StoredAs("RateUs.InGameRateUsModule.Data.RateUsDataModel")]
public sealed class RateUsDataModel : BinaryDataModel<RateUsData>, IAutoBindDataModel, IAutoLoadDataModel;
