using Whale.TapGames.MoleTapping;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MoleTappingTests
{
    /// <summary>Seconds after which a new mole is up and can be hit.</summary>
    const float SecondsUntilUp = 0.4f;

    // The first mole already appears when the round begins.
    readonly Play play = Play.Open(new MoleTappingScene()).Tap("开始");

    MoGameManager Game => play.Get<MoGameManager>();
    List<MoMole> Moles => play.World.FindAll<MoMole>();

    [Fact]
    public void A_child_hits_many_moles_and_blind_taps_hit_few()
    {
        var looking = PlayMinute(HitMole);
        var guessing = PlayMinute(child => child.TapBlindly());
        Assert.InRange(looking, 1500, 8000);
        Assert.InRange(guessing, 100, looking / 2);
    }

    /// <summary>Plays for a minute, returns the score and starts the next round.</summary>
    int PlayMinute(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Game.currentScore;

        play.Tap(Key.Escape).Wait(1);
        Assert.Empty(Moles);
        play.Tap("开始");
        return score;
    }

    [Fact]
    public void Tapping_all_holes_in_turn_hits_few() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "MoleTapping", againstBlindPlayer: "all objects from below");

    [Fact]
    public void A_mole_counts_once_and_only_while_it_is_up()
    {
        var mole = Moles.Single();
        play.Tap(mole);
        Assert.Equal(0, Game.currentScore);

        // The mole may be where the start button was. There, a tap that follows sooner would be ignored.
        play.Wait(Pointer.DoubleClickSeconds);
        LetNoMoreMolesAppear();
        play.Tap(mole);
        play.Tap(mole);
        var points = mole.IsSpecial ? 200 : 100;
        Assert.Equal(points, Game.currentScore);

        play.Wait(0.5f);
        Assert.False(mole, "The mole is still there.");
    }

    void LetNoMoreMolesAppear()
    {
        const float never = 1000;
        Game.minSpawnInterval = never;
        Game.maxSpawnInterval = never;
    }

    [Fact]
    public void A_mole_can_be_hit_while_another_finger_rests_on_the_display()
    {
        play.Wait(SecondsUntilUp);
        var onlyMole = Moles.Single();
        var pointAboveMole = play.World.Viewport.ScreenPositionOf(onlyMole.Node) + new Vector2(0, 600);
        play.Touch(1, pointAboveMole).Wait(1);
        play.Until(() => FindMoleThatIsUp());
        play.Touch(2, FindMoleThatIsUp()!);
        Assert.InRange(Game.currentScore, 100, 200);
    }

    [Fact]
    public void At_most_three_moles_appear_at_once_each_in_its_own_hole()
    {
        const float seconds = 60;
        while (play.World.Time.Now < seconds)
        {
            play.Wait(0.1f);
            Assert.InRange(Moles.Count, 0, 3);
            var holes = Moles.Select(mole => mole.Node.Parent);
            Assert.Distinct(holes);
        }
    }

    MoMole? FindMoleThatIsUp() => Moles.Find(mole => mole.isClickable);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: HitMole, Score: () => Game.currentScore);

    void HitMole(SimulatedChild child) => child.Tap(FindMoleThatIsUp());
}
