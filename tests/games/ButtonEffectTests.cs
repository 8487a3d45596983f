namespace Whale.Tests.Games;

/// <summary>Presses each button in a round of its own, and compares where the objects of the game are afterwards.</summary>
public class ButtonEffectTests
{
    const float TapSeconds = 0.05f;
    const float HoldSeconds = 0.5f;

    /// <summary>Seconds after the button is released, until it has risen again and the objects have moved.</summary>
    const float RestSeconds = 0.5f;

    /// <summary>
    /// When a button is pressed and how long, in seconds. Most games react from the start. Some first count down or move the camera.
    /// </summary>
    static readonly (float Start, float Duration)[] Presses =
    [
        (0.6f, TapSeconds),
        (0.6f, HoldSeconds),
        (5, HoldSeconds),
    ];

    /// <summary>In this game, a single object draws all pieces, so nothing moves as far as these tests can tell.</summary>
    const string GameWithoutMovingObjects = "FallingBlocks";

    /// <param name="Scene">The scene after the press.</param>
    sealed record Effect(string Button, Key[] Keys, SceneSnapshot Scene);

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void No_two_buttons_of_a_round_do_the_same(string game)
    {
        foreach (var (start, duration) in Presses)
        {
            var effects = PressEachButton(game, start, duration);
            // At the start of a round, some buttons do nothing. For example, there is no move to undo yet.
            var sceneWithoutPress = PressNothing(game, start, duration);
            effects.RemoveAll(effect => effect.Scene.LooksLike(sceneWithoutPress));

            foreach (var effect in effects)
            {
                var sameEffect = effects.Find(other => other != effect && other.Scene.LooksLike(effect.Scene));
                Assert.True(sameEffect == null, $"{effect.Button} and {sameEffect?.Button} do the same.");
            }
        }
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void Opposite_arrows_lead_in_opposite_directions(string game)
    {
        if (game == GameWithoutMovingObjects) return;

        // A new object can be mistaken for one that has moved far. The random seeds differ, so that this doesn't happen each time.
        var effectsOfPresses = Presses.Select((press, seed) => PressEachButton(game, press.Start, press.Duration, seed)).ToList();
        AssertLeadsFurther(Key.Right, than: Key.Left, along: offset => offset.X);
        AssertLeadsFurther(Key.Up, than: Key.Down, along: offset => offset.Y);

        void AssertLeadsFurther(Key key, Key than, Func<Vector3, float> along)
        {
            var offsetsAlongAxis = new List<float>();
            foreach (var effects in effectsOfPresses)
            {
                var effect = effects.Find(effect => effect.Keys.Contains(key));
                var oppositeEffect = effects.Find(effect => effect.Keys.Contains(than));
                // Most games have no such buttons.
                if (effect == null || oppositeEffect == null) return;

                var offset = effect.Scene.LargestOffsetFrom(oppositeEffect.Scene);
                offsetsAlongAxis.Add(along(offset));
            }
            // The direction has to be right for only one of the presses, because an accident in the game can lead an object anywhere.
            Assert.True(offsetsAlongAxis.Max() > 0, $"The keys {key} and {than} are mixed up, or they do the same.");
        }
    }

    static List<Effect> PressEachButton(string game, float start, float duration, int seed = 0)
    {
        var effects = new List<Effect>();
        foreach (var (play, button) in ButtonRounds.Begin(game, start, seed))
        {
            var keys = string.Join(", ", button.Shortcuts);
            var name = $"Button {effects.Count + 1} ({button.Node}, keys: {keys})";
            play.Down(button).Wait(duration).Up().Wait(RestSeconds);
            effects.Add(new(name, button.Shortcuts, new SceneSnapshot(play.World)));
        }
        return effects;
    }

    /// <summary>Lets as much time pass as <see cref="PressEachButton"/> does for each button.</summary>
    static SceneSnapshot PressNothing(string game, float start, float duration)
    {
        const int framesOfPressAndRelease = 2;
        var play = GameTrial.Open(game).Play.Wait(start);
        play.Wait(duration).Frames(framesOfPressAndRelease).Wait(RestSeconds);
        return new SceneSnapshot(play.World);
    }
}
