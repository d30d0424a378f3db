/*
 * Registers the settings, widget pools and services of both kinds of word curtain with the
 * container, so that they can be injected into one another.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public sealed class WordCurtainInstaller : Installer
{
    const string CrystalGroup = "Field/Mechanics/CrystalWordCurtain", NumericGroup = "Field/Mechanics/NumericWordCurtain";

    public override void InstallBindings()
    {
        Container.BindSettings<WordCurtainConfig>();
        // WordCrystalCurtainGenerator takes the pools of curtains and keys in its constructor;
        // without these bindings it would lack its dependencies.
        Container.BindPool(Template.Of<CrystalWordCurtainTemplate>(), group: CrystalGroup);
        Container.BindPool(Template.Of<CrystalWordCurtainItemTemplate>(), group: CrystalGroup);
        Container.BindPool(Template.Of<CrystalWordKeyTemplate>(), group: CrystalGroup);
        Container.BindPool(Template.Of<CrystalWordKeyItemTemplate>(), group: CrystalGroup);
        Container.BindPool(Template.Of<NumericWordCurtainTemplate>(), group: NumericGroup);
        Container.BindPool(Template.Of<NumericWordCurtainPartTemplate>(), group: NumericGroup);
        Container.BindPool(Template.Of<NumericWordCurtainIndexTemplate>(), group: NumericGroup);

        // Both generators are bound whatever the level holds, because
        // WordCurtainMechanicsGenerator receives the two and picks one by the level's tag.
        Container.Bind<WordCrystalCurtainGenerator>();
        Container.Bind<WordNumericCurtainGenerator>();
        Container.Bind<WordCurtainFlyAnimationController>();
        Container.BindAll<WordCurtainController>();
        Container.BindInterfaces<WordCurtainPreviewActivationElement>();
        Container.BindAll<CurtainAnalyticsEventParametersProvider>();
    }
}
