/*
 * Registers with the container what a board is built from: settings, the providers and controllers
 * of the field, a pool for each kind of part on it, and the gameplay factories. The pools take
 * what they hand out from one resource list. A new kind of part therefore needs an entry in that
 * list and a pool bound here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

/// <summary>Binds what all boards share: their parts, waiting in pools, and their sizes.</summary>
public sealed class BoardInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FieldConfig>();
        Container.BindSettings<FieldAnimationConfig>();
        Container.BindSettings<CipherConfig>();
        Container.Bind<CipherDataProvider>();
        Container.Bind<FieldParametersProvider>();
        Container.Bind<FieldSizeController>();

        // Lives only in this method: it is not bound itself, and just its entries go to the pools.
        var resources = new FieldResourcesConfig();
        Container.BindPool<WordController, WordsPool>(resources.Word, 40, "Field/Words");
        Container.BindPool<CellController, CellsPool>(resources.Cell, 150, "Field/Cells");
        Container.BindPool<FieldRowItem, RowsPool>(resources.Row, 20, "Field/Rows");
        Container.BindPool<Blocker, BlockersPool>(resources.Blocker, group: "Field/Mechanics/Blocker");
        Container.BindPool<BombView, BombsPool>(resources.Bomb, group: "Field/Mechanics/Bomb");
        Container.BindPool<BombMarkerOnScrollView, BombMarkerPool>(resources.BombMarker, group: "Field/Mechanics/Bomb");
        // With no type arguments the part's type comes from the resource itself, and no pool class
        // of its own is named.
        Container.BindPool(resources.Sticker, group: "Field/Mechanics/Sticker");
        Container.BindPool(resources.WordBlocker, group: "Field/Mechanics/WordBlocker");
        Container.BindPool(resources.DynamicCipherBlocker, group: "Field/Mechanics/DynamicCipherBlocker");
        Container.BindPool(resources.Fog, group: "Field/Mechanics/CellFog");
        Container.BindSettings<DynamicCipherBlockersConfig>();
        Container.BindSettings<BombGameplayConfig>();
        Container.BindSettings<BombsViewConfig>();
        Container.BindSettings<CellFogRemoteConfig>();
        Container.BindAll<CellFogController>();
        Container.BindAll<CellFogAnalyticsProvider>();
        Container.Bind<DefaultGameplayFactory>();
        Container.Bind<GameplayFactoryProvider>();
    }
}
