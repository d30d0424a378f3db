namespace Halvane;

/// <summary>The general category of a character, by its short standard name. Stored in the property data: the order stays.</summary>
public enum GeneralCategory : byte
{
    Lu, Ll, Lt, Lm, Lo, Mn, Mc, Me, Nd, Nl, No, Pc, Pd, Ps, Pe, Pi, Pf, Po, Sm, Sc, Sk, So, Zs, Zl, Zp, Cc, Cf, Cs, Co, Cn,
}
