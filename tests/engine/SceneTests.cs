using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class SceneTests
{
    private readonly Scene _scene = new(new Clock());

    [Theory]
    [InlineData("\"node\": 1", "\"node\": 9")]
    [InlineData("\"attributes\"", "\"things\"")]
    [InlineData("\"joints\": [ 0, 1 ]", "\"joints\": [ 0, 7 ]")]
    [InlineData("\"skin\": 0 }", "\"skin\": 0, \"extras\": { \"bind\": { \"bones\": [ \"foot\" ] } } }")]
    public void A_model_with_a_fault_is_refused_before_anybody_draws_it(string right, string wrong) =>
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(SmallModel.Make(right, wrong), "faulty"));

    [Fact]
    public async Task Particles_whose_time_races_still_end_their_frame()
    {
        var sparks = new SceneObject("sparks", _scene.Root).Add(new Particles { SimulationSpeed = 1e30f, Settings = new ParticleSettings { Loop = true } });
        _scene.Clock.Step(0.016);
        await Task.Run(_scene.Frame).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.True(sparks.Running);
    }
}
