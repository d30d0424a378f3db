/*
 * Lists the commands of a formula in one string for each group, which the static constructor of
 * MathSymbols cuts up once, when the class is first used. Words splits a string at spaces and line
 * ends, Pairs reads the words two by two as name and character, and Define enters them under the
 * group's atom class. A name may stand only once across the strings, the named operators included,
 * since a second Add throws and leaves the class unusable. A name without its character would
 * shift the pairs after it, so entries must be added as whole pairs.
 */
namespace Halvane;

// Each command is followed by its character.
static partial class MathSymbols
{
    /// <summary>
    /// Names differ by case, so gamma and Gamma are two entries. This group is defined first, so
    /// its characters are ordinary whatever a later group says of them. The capital Σ here is
    /// another code point than the ∑ of sum, so a typed Σ is ordinary and a typed ∑ is a large
    /// operator.
    /// </summary>
    const string Greek = """
        alpha α   beta β   gamma γ   delta δ   epsilon ϵ   zeta ζ   eta η   theta θ   iota ι   kappa κ   lambda λ   mu μ   nu ν   xi ξ
        omicron ο   pi π   rho ρ   sigma σ   tau τ   upsilon υ   phi ϕ   chi χ   psi ψ   omega ω   varepsilon ε   vartheta ϑ   varpi ϖ
        varrho ϱ   varsigma ς   varphi φ   varkappa ϰ   digamma ϝ   Gamma Γ   Delta Δ   Theta Θ   Lambda Λ   Xi Ξ   Pi Π   Sigma Σ
        Upsilon Υ   Phi Φ   Psi Ψ   Omega Ω   Alpha Α   Beta Β   Epsilon Ε   Zeta Ζ   Eta Η   Iota Ι   Kappa Κ   Mu Μ   Nu Ν   Omicron Ο
        Rho Ρ   Tau Τ   Chi Χ
        """;

    /// <summary>
    /// Defined before the relations, which settles the characters that both groups hold. For
    /// example lhd and vartriangleleft both give ⊲: by name the first is binary and the second a
    /// relation, but a ⊲ typed as itself is binary.
    /// </summary>
    const string BinaryOperators = """
        pm ±   mp ∓   times ×   div ÷   cdot ⋅   ast ∗   star ⋆   circ ∘   bullet ∙   diamond ⋄   cap ∩   cup ∪   sqcap ⊓   sqcup ⊔
        vee ∨   lor ∨   wedge ∧   land ∧   setminus ∖   wr ≀   oplus ⊕   ominus ⊖   otimes ⊗   oslash ⊘   odot ⊙   uplus ⊎   amalg ⨿
        dagger †   ddagger ‡   bigcirc ◯   bigtriangleup △   bigtriangledown ▽   triangleleft ◃   triangleright ▹   lhd ⊲   rhd ⊳
        unlhd ⊴   unrhd ⊵   dotplus ∔   smallsetminus ∖   Cap ⋒   doublecap ⋒   Cup ⋓   doublecup ⋓   barwedge ⊼   veebar ⊻
        doublebarwedge ⩞   boxminus ⊟   boxplus ⊞   boxtimes ⊠   boxdot ⊡   circleddash ⊝   circledast ⊛   circledcirc ⊚   centerdot ⋅
        intercal ⊺   divideontimes ⋇   ltimes ⋉   rtimes ⋊   leftthreetimes ⋋   rightthreetimes ⋌   curlywedge ⋏   curlyvee ⋎
        lessdot ⋖   gtrdot ⋗
        """;

    /// <summary>
    /// Arrows belong here too. The bars ∣ and ∥ come up again among the openers, closers and
    /// uprights, and ⊥ again as bot. Typed as themselves they are relations, because this group is
    /// defined earlier, while lvert, rvert, vert and bot keep the class of their own group.
    /// </summary>
    const string Relations = """
        leq ≤   le ≤   geq ≥   ge ≥   neq ≠   ne ≠   approx ≈   equiv ≡   sim ∼   simeq ≃   cong ≅   subset ⊂   supset ⊃   subseteq ⊆
        supseteq ⊇   in ∈   ni ∋   owns ∋   notin ∉   mid ∣   parallel ∥   perp ⊥   propto ∝   asymp ≍   doteq ≐   prec ≺   succ ≻
        preceq ⪯   succeq ⪰   ll ≪   gg ≫   vdash ⊢   dashv ⊣   models ⊨   smile ⌣   frown ⌢   bowtie ⋈   sqsubseteq ⊑   sqsupseteq ⊒
        leqq ≦   leqslant ⩽   eqslantless ⪕   lesssim ≲   lessapprox ⪅   approxeq ≊   lessgtr ≶   lesseqgtr ⋚   lesseqqgtr ⪋
        doteqdot ≑   Doteq ≑   risingdotseq ≓   fallingdotseq ≒   backsim ∽   backsimeq ⋍   subseteqq ⫅   Subset ⋐   sqsubset ⊏
        preccurlyeq ≼   curlyeqprec ⋞   precsim ≾   precapprox ⪷   vartriangleleft ⊲   trianglelefteq ⊴   vDash ⊨   Vdash ⊩   Vvdash ⊪
        smallsmile ⌣   smallfrown ⌢   bumpeq ≏   Bumpeq ≎   geqq ≧   geqslant ⩾   eqslantgtr ⪖   gtrsim ≳   gtrapprox ⪆   gtrless ≷
        gtreqless ⋛   gtreqqless ⪌   eqcirc ≖   circeq ≗   triangleq ≜   thicksim ∼   thickapprox ≈   supseteqq ⫆   Supset ⋑
        sqsupset ⊐   succcurlyeq ≽   curlyeqsucc ⋟   succsim ≿   succapprox ⪸   vartriangleright ⊳   trianglerighteq ⊵   shortmid ∣
        shortparallel ∥   between ≬   pitchfork ⋔   varpropto ∝   therefore ∴   because ∵   eqsim ≂   Join ⋈   lll ⋘   llless ⋘   ggg ⋙
        gggtr ⋙   backepsilon ∍   nless ≮   ngtr ≯   nleq ≰   ngeq ≱   lneq ⪇   gneq ⪈   lneqq ≨   gneqq ≩   lnsim ⋦   gnsim ⋧
        lnapprox ⪉   gnapprox ⪊   nprec ⊀   nsucc ⊁   npreceq ⋠   nsucceq ⋡   precnsim ⋨   succnsim ⋩   precnapprox ⪹   succnapprox ⪺
        precneqq ⪵   succneqq ⪶   nsim ≁   ncong ≆   nmid ∤   nparallel ∦   nvdash ⊬   nvDash ⊭   nVdash ⊮   nVDash ⊯   ntriangleleft ⋪
        ntriangleright ⋫   ntrianglelefteq ⋬   ntrianglerighteq ⋭   subsetneq ⊊   supsetneq ⊋   subsetneqq ⫋   supsetneqq ⫌
        nsubseteq ⊈   nsupseteq ⊉   leftarrow ←   gets ←   rightarrow →   to →   leftrightarrow ↔   uparrow ↑   downarrow ↓
        updownarrow ↕   Leftarrow ⇐   Rightarrow ⇒   Leftrightarrow ⇔   Uparrow ⇑   Downarrow ⇓   Updownarrow ⇕   longleftarrow ⟵
        longrightarrow ⟶   longleftrightarrow ⟷   Longleftarrow ⟸   Longrightarrow ⟹   Longleftrightarrow ⟺   mapsto ↦   longmapsto ⟼
        nearrow ↗   searrow ↘   swarrow ↙   nwarrow ↖   hookleftarrow ↩   hookrightarrow ↪   leftharpoonup ↼   leftharpoondown ↽
        rightharpoonup ⇀   rightharpoondown ⇁   rightleftharpoons ⇌   leftrightharpoons ⇋   dashrightarrow ⇢   dashleftarrow ⇠
        leftleftarrows ⇇   leftrightarrows ⇆   Lleftarrow ⇚   twoheadleftarrow ↞   leftarrowtail ↢   looparrowleft ↫   curvearrowleft ↶
        circlearrowleft ↺   Lsh ↰   upuparrows ⇈   upharpoonleft ↿   downharpoonleft ⇃   rightrightarrows ⇉   rightleftarrows ⇄
        twoheadrightarrow ↠   rightarrowtail ↣   looparrowright ↬   curvearrowright ↷   circlearrowright ↻   Rsh ↱   downdownarrows ⇊
        upharpoonright ↾   restriction ↾   downharpoonright ⇂   rightsquigarrow ⇝   leadsto ⇝   leftrightsquigarrow ↭   Rrightarrow ⇛
        multimap ⊸   origof ⊶   imageof ⊷   nleftarrow ↚   nrightarrow ↛   nLeftarrow ⇍   nRightarrow ⇏   nleftrightarrow ↮
        nLeftrightarrow ⇎
        """;

    /// <summary>
    /// The commands int, intop and smallint yield equal entries, so a caller that has only the
    /// MathSymbolInfo can't tell them apart.
    /// </summary>
    const string LargeOperators = """
        sum ∑   prod ∏   coprod ∐   int ∫   intop ∫   iint ∬   iiint ∭   oint ∮   oiint ∯   oiiint ∰   smallint ∫   bigcap ⋂   bigcup ⋃
        bigsqcup ⨆   bigvee ⋁   bigwedge ⋀   bigodot ⨀   bigoplus ⨁   bigotimes ⨂   biguplus ⨄
        """;

    /// <summary>
    /// The brace, bracket and parenthesis are ASCII, so Define enters them by name only;
    /// TryLookupCodepoint doesn't find them.
    /// </summary>
    const string Openers = """
        langle ⟨   lfloor ⌊   lceil ⌈   lbrace {   lbrack [   lparen (   lvert ∣   lVert ∥   lgroup ⟮   lmoustache ⎰   ulcorner ⌜
        llcorner ⌞
        """;

    /// <summary>
    /// A bar has no side of its own: rvert and lvert give the same ∣, and only the name decides
    /// whether it closes or opens.
    /// </summary>
    const string Closers = """
        rangle ⟩   rfloor ⌋   rceil ⌉   rbrace }   rbrack ]   rparen )   rvert ∣   rVert ∥   rgroup ⟯   rmoustache ⎱   urcorner ⌝
        lrcorner ⌟
        """;

    /// <summary>
    /// Adds nothing to the lookup by character: three of the four are ASCII, and the ⋅ of cdotp is
    /// already binary through cdot.
    /// </summary>
    const string Punctuation = "ldotp .   cdotp ⋅   colon :   semicolon ;";

    /// <summary>
    /// The dotless 𝚤 and 𝚥 take two UTF-16 units each, which ConvertToUtf32 joins to one code
    /// point. Since △ and ▽ were binary operators first, only the names triangle, vartriangle and
    /// triangledown make them ordinary.
    /// </summary>
    const string Miscellany = """
        infty ∞   partial ∂   nabla ∇   forall ∀   exists ∃   nexists ∄   emptyset ∅   varnothing ∅   neg ¬   lnot ¬   top ⊤   bot ⊥
        angle ∠   measuredangle ∡   sphericalangle ∢   triangle △   vartriangle △   triangledown ▽   surd √   prime ′   backprime ‵
        hbar ℏ   hslash ℏ   ell ℓ   wp ℘   Re ℜ   Im ℑ   aleph ℵ   beth ℶ   gimel ℷ   daleth ℸ   complement ∁   eth ð   mho ℧   Finv Ⅎ
        Game ⅁   imath 𝚤   jmath 𝚥   square □   Box □   blacksquare ■   lozenge ◊   Diamond ◊   blacklozenge ⧫   blacktriangle ▲
        blacktriangledown ▼   blacktriangleleft ◀   blacktriangleright ▶   bigstar ★   circledS Ⓢ   circledR ®   diagup ╱   diagdown ╲
        clubsuit ♣   diamondsuit ♢   heartsuit ♡   spadesuit ♠   flat ♭   natural ♮   sharp ♯   checkmark ✓   maltese ✠   degree °
        """;

    /// <summary>
    /// The vertical dots are not of this class; vdots stands with the ordinary symbols below.
    /// </summary>
    const string Dots = "ldots …   cdots ⋯   ddots ⋱";

    /// <summary>
    /// Of these only ⋮ is new to the lookup by character. The names vert and Vert serve for bars
    /// that are neither relation nor delimiter.
    /// </summary>
    const string Uprights = "vdots ⋮   Vert ∥   vert ∣";

    const string Accents = "hat \u0302   widehat \u0302   check \u030C   tilde \u0303   widetilde \u0303   acute \u0301   grave \u0300   dot \u0307   "
        + "ddot \u0308   dddot \u20DB   ddddot \u20DC   breve \u0306   bar \u0304   vec \u20D7   mathring \u030A";

    /// <summary>These are written with their own letters.</summary>
    const string NamedOperators = """
        sin cos tan cot sec csc arcsin arccos arctan sinh cosh tanh coth log ln lg exp lim liminf limsup sup inf min max det dim ker
        hom arg deg gcd Pr mod
        """;
}
