#pragma once

// The line between the app and the practice servers of a test. Both ends of it lie in this program, without a socket:
// what one of them says is heard by the other at the start of the next frame, and what the app downloads is there by
// then, always. So a test goes the same way each time. Servers and apps that begin later talk over it.
class LineInMemory {
 public:
  LineInMemory();
};
