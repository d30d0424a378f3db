/*
 * Stores the player's consent answers, as GdprData, under a fixed name.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[StoredAs("Zarnock.Consent.GdprModel")]
public sealed class GdprModel : DataModel<GdprData>, IAutoBindDataModel, IAutoLoadDataModel;
