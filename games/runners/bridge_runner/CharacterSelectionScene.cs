namespace Whale.Runners.BridgeRunner;

/// <summary>Lets the child choose which animal runs over the bridge.</summary>
public sealed class CharacterSelectionScene : CharacterGameScene
{
    protected override IReadOnlyList<Character> Characters => Animals.All;
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.March;
    protected override string MuteSettingKey => SharedMuteKey;

    protected override void Build()
    {
        CoinCounter().At(Anchor.TopRight);
        Pages(CharacterPage(back: () => World.Load("jiaochaqiao"))); // BridgeRunnerScene
    }
}
