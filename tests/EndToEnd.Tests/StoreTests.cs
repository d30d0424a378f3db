using Zarnock.Engine.Assets;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class StoreTests
{
    [Fact]
    public void The_store_asks_before_it_sells_and_remembers_what_lasts_when_the_saves_are_gone()
    {
        using var folder = new TestFolder();
        byte[] book;
        using (var game = new PlayedGame(folder.Path))
        {
            game.WaitForMenu();
            var hints = game.Container.Resolve<HintStorageModel>().Data;
            var before = hints.HintCount;
            Assert.False(Buy(game, "iap_hints_small", Key.Escape));
            Assert.True(Buy(game, "iap_hints_small", Key.Return));
            Assert.True(Buy(game, "iap_hints_small", Key.Return));
            Assert.Equal(before + 10, hints.HintCount);
            Assert.True(Buy(game, "iap_no_ads", Key.Return));
            Assert.Empty(game.Errors);
            book = File.ReadAllBytes(LocalServices.LocalStore.BookPath);
        }

        using var anew = new TestFolder();
        SafeFile.Write(LocalServices.LocalStore.BookPath, book);
        using var installed = new PlayedGame(anew.Path);
        installed.WaitForMenu();
        Assert.True(installed.Container.Resolve<INoAdsProcessor>().NoAds);
    }

    static bool? Buy(PlayedGame game, string id, Key answer)
    {
        bool? isBought = null;
        var shop = game.Container.Resolve<InAppShopController>();
        shop.PurchaseProduct(shop.GetProduct(id)!, "shop", result => isBought = result).Forget();
        game.Wait(1);
        Assert.Null(isBought);
        game.Press(answer);
        game.Wait(1);
        game.WaitForMenu();
        return isBought;
    }
}
