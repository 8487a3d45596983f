using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>One of them travels in the ball, each time another one, and greets the others, who sit in the corners.</summary>
public sealed class Friends : Component
{
    const float WaveSeconds = 1.2f;

    public Ball ball;
    public Picture hand;

    /// <summary>Clockwise, from the top left.</summary>
    public Picture[] corners = [];

    protected override void OnStart() => hand.Node.Hide();

    /// <summary>Another one's turn.</summary>
    public void Change()
    {
        ball.TakeNext();
        foreach (var (i, corner) in corners.Index()) corner.Art = ball.Passengers[(ball.Passenger + 1 + i) % ball.Passengers.Length];
    }

    public void Greet(int corner)
    {
        hand.Node.Show();
        hand.Node.Angle = -15;
        hand.TurnBy(30, WaveSeconds / 4).Swing().Repeat(2).Then(hand.Node.Hide);
        corners[corner].Pop();
        Sound.Play(Sounds.Pop, 0.5f);
    }
}
