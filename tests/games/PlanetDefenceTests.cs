using Whale.Shooters.PlanetDefence;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class PlanetDefenceTests
{
    const float MaxRoundSeconds = 600;

    readonly Play play = Play.Open(new PlanetDefenceScene());

    bwxxGame Game => play.Get<bwxxGame>();
    List<bwxxEnemy> Ships => play.World.FindAll<bwxxEnemy>();
    List<bwxxBullet> Bullets => play.World.FindAll<bwxxBullet>();

    [Fact]
    public void A_child_who_looks_defends_the_planet_much_longer_than_blind_taps()
    {
        play.Tap("开始");
        for (var round = 0; round < 3; round++)
        {
            var looking = PlayRound(ShootNearest);
            Assert.True(looking > 60);
            play.Tap("再玩一次");

            var guessing = PlayRound(child => child.TapBlindly());
            Assert.InRange(guessing, 15, looking / 2);
            play.Tap("再玩一次");
        }
    }

    /// <summary>Plays until the planet has no health left and the result page is open. Returns the seconds played.</summary>
    float PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        play.Until(() => Game.gameActive); // The camera first moves to the planet.
        var seconds = child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.gameActive);
        if (Game.gameActive) Game.EndGame();
        play.Wait(2.5f);
        return seconds;
    }

    /// <summary>This blind player drags the finger from the first object on the screen to each of the others.</summary>
    [Fact]
    public void Hasty_drags_between_ships_hit_few() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "PlanetDefence", againstBlindPlayer: "object 1 dragged to all others in turn");

    [Fact]
    public void A_new_best_time_is_saved_but_the_page_shows_the_one_before()
    {
        play.World.Settings.Set("Highscore", 5f);
        play.Tap("开始");
        var roundSeconds = PlayRound(_ => { });
        Assert.Contains(HighscoreText("00:05"), play.Texts);
        Assert.Equal(roundSeconds, play.World.Settings.GetFloat("Highscore"), tolerance: 1f);

        // The clock of the next round starts at 0 again.
        play.Tap("再玩一次");
        Assert.Contains("TIME ELAPSED\n<size=55>00:00</size>", play.Texts);
    }

    [Fact]
    public void A_better_old_time_stays_saved()
    {
        play.World.Settings.Set("Highscore", 70f);
        play.Tap("开始");
        PlayRound(_ => { });
        Assert.Contains(HighscoreText("01:10"), play.Texts);
        Assert.Equal(70, play.World.Settings.GetFloat("Highscore"));
    }

    static string HighscoreText(string time) => $"Your highscore is...\n<size=50>{time}</size>  minutes";

    [Fact]
    public void A_blue_ship_splits_into_three_and_the_shield_blocks_them()
    {
        BeginWithoutEnemies();
        Game.SetTempPlanetShield();
        AddShip(bwxxEnemyType.Blue, new(0, 5));
        play.Until(() => Ships.Count != 1); // until the ship has hit the shield
        Assert.Equal(3, Ships.Count);

        play.Wait(6); // until the shield has destroyed the small ships
        Assert.Empty(Ships);
        const int fullHealth = 5;
        Assert.Equal(fullHealth, Game.planet.health);
    }

    [Fact]
    public void A_blue_ship_that_splits_at_the_planet_leaves_even_the_youngest_time_to_react()
    {
        const float reactionSeconds = 1.2f;
        const float shotSeconds = 0.3f;
        BeginWithoutEnemies();
        AddShip(bwxxEnemyType.Blue, new(0, 5));
        play.Until(() => Ships.Count == 3); // until the ship has hit the planet
        var health = Game.planet.health;
        play.Wait(reactionSeconds + shotSeconds);
        Assert.Equal(health, Game.planet.health);
    }

    [Fact]
    public void The_shield_lasts_eight_seconds_even_if_the_child_gets_another_one()
    {
        BeginWithoutEnemies();
        Game.SetTempPlanetShield();
        play.Wait(4);
        Game.SetTempPlanetShield();
        play.Wait(3.9f);
        Assert.True(Game.planetShield.IsActiveInTree);
        play.Wait(0.2f);
        Assert.False(Game.planetShield.IsActiveInTree);
    }

    [Fact]
    public void A_ship_that_reaches_the_planet_without_a_shield_costs_health()
    {
        BeginWithoutEnemies();
        var initialHealth = Game.planet.health;
        AddShip(bwxxEnemyType.Red, new(0, 3));
        play.Wait(0.5f);
        Assert.Equal(initialHealth - 1, Game.planet.health);
    }

    /// <summary>Begins a round in which no enemies or power-ups appear by themselves.</summary>
    void BeginWithoutEnemies()
    {
        const float never = 1000;
        play.Get<bwxxEnemySpawner>().timeBetweenEnemySpawn = never;
        play.Get<bwxxPickupSpawner>().pickupMinSpawnTime = never;
        play.Get<bwxxPickupSpawner>().pickupMaxSpawnTime = never;
        play.Tap("开始").Wait(3); // until the camera has arrived and the first ship has appeared
        var firstShip = Ships.Single();
        firstShip.Node.Destroy();
    }

    Node AddShip(bwxxEnemyType type, Vector2 position) =>
        Templates.Enemies[(int)type].Instantiate(Game.Node, new(position, 0));

    [Fact]
    public void A_hand_that_rests_on_the_fire_button_doesnt_block_it()
    {
        const int hand = 1;
        const int playingFinger = 2;
        BeginWithoutEnemies();
        var fireButton = Game.rocket.fireButton;
        play.Touch(hand, fireButton).Until(() => Bullets.Count == 0);
        play.Touch(playingFinger, fireButton).Frames(1);
        Assert.Single(Bullets);
    }

    [Fact]
    public void A_ships_shield_stops_bullets_until_it_has_turned_away()
    {
        BeginWithoutEnemies();
        var ship = AddShip(bwxxEnemyType.Yellow, new(0, 9)); // The rocket points at it.
        play.Wait(0.5f);
        play.Tap(Key.Space).Wait(0.6f);
        Assert.True(ship);

        foreach (var shield in ship.GetAllInChildren<bwxxShipShield>()) shield.Node.LocalAngle = 180;
        play.Tap(Key.Space).Wait(0.6f);
        Assert.False(ship);
    }

    [Fact]
    public void Speed_fire_shoots_three_bullets_at_once_while_the_button_is_held()
    {
        BeginWithoutEnemies();
        play.Hold(Key.Space, isHeld: true);
        play.Wait(1);
        Assert.Single(Bullets);

        Game.rocket.ActivateSpeedFire();
        play.Wait(1);
        const int bulletsOfFourVolleys = 4 * 3;
        const int maxEarlierBullets = 2;
        Assert.InRange(Bullets.Count, bulletsOfFourVolleys, bulletsOfFourVolleys + maxEarlierBullets);

        // The pickup lasts five seconds, and the last bullets fly for two more.
        play.Wait(6.5f);
        Assert.Empty(Bullets);
    }

    [Fact]
    public void Pickups_appear_within_the_rockets_reach()
    {
        const float orbitRadius = 5; // The rocket shoots outwards from its orbit around the planet.
        BeginWithoutEnemies();
        LetPickupsAppearAtOnce();
        for (var angle = 0; angle < 360; angle += 10)
        {
            Game.rocket.Node.LocalAngle = angle; // The pickup appears on the opposite side of the planet.
            play.Until(() => play.World.Find<bwxxPickup>());
            var pickup = play.Get<bwxxPickup>().Node;
            var distanceFromOrbit = pickup.Position2D.Length() - orbitRadius;
            Assert.InRange(distanceFromOrbit, 2.5f, 7.5f);
            pickup.Destroy();
        }
    }

    void LetPickupsAppearAtOnce()
    {
        var spawner = play.Get<bwxxPickupSpawner>();
        spawner.pickupMinSpawnTime = 0.1f;
        spawner.pickupMaxSpawnTime = 0.1f;
        spawner.ResetSpawner();
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始");
        // While the camera moves to the planet, gameActive is still false, but the round isn't over. So this uses IsPlaying.
        return new(play, Act: ShootNearest) { IsOver = () => !Game.IsPlaying, Seconds = MaxRoundSeconds };
    }

    void ShootNearest(SimulatedChild child)
    {
        // The planet is at (0, 0).
        var nearestShip = Ships.MinBy(ship => ship.Node.Position2D.Length());
        if (nearestShip) child.Hold(nearestShip);
    }
}
