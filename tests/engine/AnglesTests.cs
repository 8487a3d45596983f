namespace Whale.Tests.Engine;

public class AnglesTests
{
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(720, 0)]
    [InlineData(-1e-6f, 0)] // As a float, 359.999999 is rounded to 360, which is a full turn.
    public void A_wrapped_angle_is_less_than_a_full_turn(float angle, float expected) => Assert.Equal(expected, Angles.Wrap(angle));
}
