// Raylib has types with the same names, so these lines select the engine's.
global using Color = Zorva.Engine.Color;
global using DrawCall = Zorva.Engine.DrawCall;
global using Font = Zorva.Engine.Font;
global using Material = Zorva.Engine.Material;
global using Mesh = Zorva.Engine.Mesh;
global using Shader = Zorva.Engine.Shader;
global using Texture = Zorva.Engine.Texture;
