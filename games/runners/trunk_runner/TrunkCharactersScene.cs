namespace Whale.Runners.TrunkRunner;

/// <summary>Lets the child choose which animal runs along the tree trunk.</summary>
public sealed class TrunkCharactersScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override Scenery Scenery => Scenery.Meadow;
    protected override string MuteSettingKey => SharedMuteKey;

    protected override void Build()
    {
        CoinCounter().At(Anchor.TopRight);
        Pages(CharacterPage(back: () => World.Load("03yimianxingzhe"))); // TrunkRunnerScene
    }
}
