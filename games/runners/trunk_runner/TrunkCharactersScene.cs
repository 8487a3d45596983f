namespace Whale.Runners.TrunkRunner;

/// <summary>The child chooses which animal runs along the trunk.</summary>
public sealed class TrunkCharactersScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override Scenery Scenery => Scenery.Meadow;
    protected override string MuteSetting => MutePreference;

    protected override void Build()
    {
        CoinCounter().At(Anchor.TopRight);
        Pages(CharacterPage(back: () => World.Load("03yimianxingzhe")));
    }
}
